import { expect, test } from 'vitest';
import { firstFailure } from '../../common/checks';
import { checkSubmitData, newForm, numberConvertToUppercase, placeName, type TestDrive } from './record';

const good: TestDrive = {
  ...newForm,
  VCusName: '王振东',
  VMobile: '13905310001',
  VCertificateNo: '37010219850302123X',
  vDriver: '孙立新',
  vBid: '11',
  vSalor: '501',
  vR5Person: '503',
  VLicenseTag: '鲁A5108试',
  NCarInfoID: '810',
  VTestCity: '370100',
  vBeginMileage: '900',
  vEndMileage: '1000',
  vAttachmentOne: '1',
  vAttachmentSec: '1',
  vAttachmentThr: '1',
  vAttachmentFur: '_doc/tmp/image/1.jpg',
};

test.each<[Partial<TestDrive>, string | undefined, isOver?: boolean]>([
  [{}, undefined, true],
  [{ VCusName: ' ' }, '客户姓名不能为空，请重新输入！'],
  [{ VCusName: '王'.repeat(50) }, undefined],
  [{ VCusName: '王'.repeat(51) }, '姓名不能超过50个汉字，请重新输入！'],
  [{ VMobile: '' }, '客户电话不能为空，请重新输入！'],
  [{ VMobile: '12905310001' }, '客户电话格式不正确，请重新输入！'],
  [{ VCertificateNo: '' }, '驾驶证号不能为空，请重新输入！'],
  [{ VCertificateNo: '3701021985' }, '驾驶证号格式不正确，请重新输入！'],
  [{ vDriver: ' ' }, '驾训员姓名不能为空，请重新输入！'],
  [{ vBid: '', vSalor: '', vR5Person: '' }, '网点不能为空，请重新选择！'],
  [{ vSalor: '', vR5Person: '' }, '销售顾问不能为空，请重新选择！'],
  [{ vR5Person: '' }, '试驾专员姓名不能为空，请重新选择！'],
  [{ VLicenseTag: '', NCarInfoID: '' }, '试驾车牌号不能为空，请重新选择！'],
  [{ NCarInfoID: '' }, '试驾车型不能为空，请重新选择！'],
  [{ VTestCity: '' }, '试驾城市不能为空，请重新选择！'],
  [{ vBeginMileage: '' }, '本次驾乘起始里程不能为空，请重新输入！'],
  [{ vBeginMileage: '2000', vAttachmentOne: '' }, undefined],
  [{ vEndMileage: '' }, '本次驾乘终止里程不能为空，请重新输入！', true],
  [{ vEndMileage: '00' }, '本次驾乘终止里程不能为空，请重新输入！', true],
  [{ vEndMileage: '900' }, '终止里程应大于起始里程，请重新输入！', true],
  [{ vAttachmentOne: '', vAttachmentFur: '' }, '请上传试驾协议书照片！', true],
  [{ vAttachmentSec: '' }, '请上传驾驶证照片！', true],
  [{ vAttachmentThr: '' }, '请上传人车合照！', true],
  [{ vAttachmentFur: '' }, '请上传试驾照片！', true],
])('%j: %s', (change, text, isOver = false) => {
  expect(firstFailure(checkSubmitData({ ...good, ...change }, isOver))).toBe(text);
});

test('routes are counted in words', () => {
  const words = [1, 10, 11, 20, 25, 99, 100].map(numberConvertToUppercase);
  expect(words).toEqual(['一', '十', '十一', '二十', '二十五', '九十九', '']);
});

test('a part of a municipality goes by the name of the municipality', () => {
  const names = [
    ['山东省', '济南市'],
    ['北京市', '市辖区'],
    ['重庆市', '县'],
    ['', ''],
  ];
  const places = names.map((path) => placeName(path.map((text) => ({ code: text, text }))));
  expect(places).toEqual(['山东省 济南市', '北京市', '重庆市', '']);
});
