import { expect, test } from 'vitest';
import { firstFailure } from '../../common/checks';
import { type Bill, checkCustomer, checkNewCustomer, checkTruck, newBill, readBill } from './bill';

const chosen = (code: string, text = code) => ({ code, text });
const customer: Partial<Bill> = {
  VCusName: '王振东',
  VCertificateType: chosen('01', '身份证'),
  VCertNo: '37010219700101100x',
  VCusClass: chosen('01'),
};

test.each<[string, Partial<Bill>, string | undefined]>([
  ['all is well', {}, undefined],
  ['no name comes before all else', { VCusName: '', VCertNo: '' }, '客户名称不能为空'],
  ['no number', { VCertNo: '' }, '证件号码不能为空'],
  ['who has no document needs no number', { VCertificateType: chosen('99', '无证件'), VCertNo: '' }, undefined],
  ['a card of 17 digits', { VCertNo: '37010219700101100' }, '请输入正确的证件号码'],
  ['another document is not tested', { VCertificateType: chosen('02'), VCertNo: 'A1' }, undefined],
  ['a mobile number that cannot exist', { VMobile: '12800000000' }, '请输入正确的电话号码'],
])('a new customer: %s', (_, change, text) => {
  expect(firstFailure(checkNewCustomer({ ...newBill, ...customer, ...change }))).toBe(text);
});

test('a customer on record passes, whatever his numbers look like', () => {
  expect(firstFailure(checkCustomer({ ...newBill, ...customer, VCertNo: '1', VMobile: '1' }))).toBeUndefined();
});

const stored = Object.fromEntries(
  [
    'OVBRANDCODE',
    'OCAGECODE',
    'OSERIESCODE',
    'OCTYPECODE',
    'ODRIVECODE',
    'OCARTYPECODE',
    'OSOUPCODE',
    'OBRANDNAME',
    'OCAGENAME',
    'OSERIESNAME',
    'OCTYPENAME',
    'ODRIVENAME',
    'OCARTYPENAME',
    'LETNORMNAME',
    'VENGINENO',
    'VCOLORCODENAME',
    'NCHARAMILE',
    'VLICENSETAG',
    'DFIRSTREG',
    'DCUSOWN',
    'DVEHIINSP',
    'DSTRORISKENDED',
    'VFUELCLASS',
    'VBUYCHANNEL',
    'NASSEPRICE',
    'NPAYTRUE',
    'NPRESALPRICE',
  ].map((field) => [field, field]),
);
const truckFailure = (VVIN: string, named: Partial<Bill>) =>
  firstFailure(checkTruck({ ...readBill({ ...stored, VVIN }), ...named }));
const [VFuelClass, VBuyChannel] = [chosen('01'), chosen('01')];

test('a stored bill lacks only the names of fuel and purchase channel', () => {
  const named = [{}, { VFuelClass }, { VFuelClass, VBuyChannel }];
  expect(named.map((names) => truckFailure('1'.repeat(16), names))).toEqual([
    '燃油类型不能为空',
    '收购渠道不能为空',
    undefined,
  ]);
});

test('a chassis number needs 16 characters', () => {
  const numbers = ['', '1'.repeat(15), '1'.repeat(16), '1'.repeat(20)];
  expect(numbers.map((number) => truckFailure(number, { VFuelClass, VBuyChannel }))).toEqual([
    '底盘号不能为空',
    '当前输入的底盘号位数不足,请重新输入！',
    undefined,
    undefined,
  ]);
});
