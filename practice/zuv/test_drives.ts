import { keepPicture } from '../pictures';
import { type Answers, done, pageOf, refused } from '../server';
import { type Customer, customers, dayAgo, dice, models, people, pick } from '../world';
import { dictionaries, nameOf } from './dictionaries';
import { outlets } from './opportunity_form';
import { placeOf, provinces } from './regions';
import { choiceOf, home, newId, newStamp, staff } from './story';

/** A customer books a test drive, the salesman confirms it, drives with him, and the customer rates it and signs. */

interface Appointment {
  id: string;
  number: string;
  customer: Customer;
  day: string;
  source: string;
  /** "00": waits for the salesman; "10": confirmed; "20": refused, for a reason and with another day advised. */
  state: '00' | '10' | '20';
  reason: string;
  advised: string;
  stamp: string;
}
interface Drive {
  id: string;
  number: string;
  /** "10": applied for; "20": driven; "30": rated. */
  status: '10' | '20' | '30';
  day: string;
  /** The form's record as it was last saved. */
  record: Record<string, any>;
  /** The rating given to each question, by its id. */
  ratings: Record<string, string>;
  signature: string;
  stamp: string;
}

const roll = dice(33);
const cars = models.slice(0, 7).map((model, at) => ({
  iD: `81${at}`,
  VLicenseTag: `鲁A${5108 + at * 37}试`,
  vProdMixName: model.name,
  vVin: `LZU4A25C${at}N1003${760 + at}`,
}));
const routes = [
  ['01', '经十路快速线：总店 → 经十东路 → 高速入口 → 总店，约 18 公里，体验高速定速与换挡', '510001'],
  ['02', '工业北路重载线：总店 → 工业北路 → 物流园 → 总店，约 12 公里，体验起步与爬坡', '510002'],
  ['03', '黄河大桥坡道线：总店 → 济泺路 → 黄河大桥 → 总店，约 25 公里', '510003'],
].map(([vRoute, vRouteDesc, imgID]) => ({ vRoute, vRouteDesc, imgID }));
const specialists = staff.filter(({ post }) => post === '03');

const groups = [
  ['驾驶感受', 'DriveFeeling', '动力与加速', '换挡平顺性', '驾驶室舒适性'],
  ['服务评价', 'DriveService', '试驾专员讲解', '路线安排'],
].map(([vDictChildName, VEvaluateType, ...questions], group) => ({
  vDictChildName,
  children: questions.map((VQusName, at) => ({
    NQusID: `${group + 1}${at + 1}`,
    VQusName,
    VEvaluateType: VEvaluateType!,
  })),
}));

const licenceOf = ({ id }: Customer) => `370102${1970 + (Number(id) % 28)}0${1 + (Number(id) % 9)}15${id.slice(-3)}2`;
export const appointments: Appointment[] = customers.slice(42, 54).map((customer, at) => {
  const state = pick(['00', '00', '10', '10', '20'] as const, roll());
  return {
    id: newId(),
    number: `YY${202600100 + at}`,
    customer,
    day: dayAgo(-Math.floor(roll() * 6)),
    source: pick(['公众号预约', '展厅登记', '电话预约'], roll()),
    state,
    reason: state === '20' ? '客户临时出车，时间冲突' : '',
    advised: state === '20' ? dayAgo(-9) : '',
    stamp: newStamp(),
  };
});
const [homeProvince, homeCity] = placeOf(home);
export const drives: Drive[] = customers.slice(46, 64).map((customer, at) => {
  const status = pick(['10', '20', '30', '30'] as const, roll());
  const car = pick(cars, roll());
  const begin = 12000 + Math.floor(roll() * 9000);
  const ended = status !== '10';
  const photoId = (number: number) => (ended ? `${520000 + at * 4 + number}` : '');
  return {
    id: newId(),
    number: `SJ${202600200 + at}`,
    status,
    day: dayAgo(at),
    record: {
      VCusName: customer.name,
      VMobile: customer.phone,
      VCertificateNo: licenceOf(customer),
      vDriver: pick(['孙立新', '周永胜', '韩秀英'], roll()),
      vR5Person: pick(specialists, roll()).id,
      vSalor: pick(staff, roll()).id,
      vBid: '11',
      NCarInfoID: car.iD,
      VLicenseTag: car.VLicenseTag,
      vVin: car.vVin,
      vGoodsType: pick(['快递', '钢材', '冷鲜', '砂石'], roll()),
      vOperateRoute: '济南—上海',
      vMAvgMileage: '9000',
      vBeginMileage: String(begin),
      vEndMileage: ended ? String(begin + 18) : '',
      VRoute: pick(routes, roll()).vRoute,
      VTestProvince: homeProvince!.value,
      VTestCity: homeCity!.value,
      nBookID: '',
      nBookNo: '',
      imgID01: photoId(1),
      imgID02: photoId(2),
      imgID03: photoId(3),
      imgID04: photoId(4),
    },
    ratings: {},
    signature: '',
    stamp: newStamp(),
  };
});
const scrawl =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 150"><path d="M40 70q30-40 50 0t40 10 50-20 70 20M60 100q60 20 150-10" fill="none" stroke="#16202b" stroke-width="2"/></svg>';
for (const drive of drives.filter(({ status }) => status === '30')) {
  drive.signature = `data:image/svg+xml;base64,${Buffer.from(scrawl).toString('base64')}`;
  for (const { children } of groups)
    for (const { NQusID } of children) drive.ratings[NQusID] = pick(['03', '04', '04'], roll());
}

const driveOf = (id: string | number) => drives.find((drive) => drive.id === String(id));
const personName = (id: string) => people.find((one) => one.id === id)?.name ?? '';
const rowOf = ({ id, status, day, record }: Drive) => ({
  ID: id,
  VStatus: status,
  VStatusName: nameOf('TryStatus', status),
  driveDate: day,
  VCusName: record.VCusName,
  VMobile: record.VMobile,
  VCertificateNo: record.VCertificateNo,
  vPersonName: personName(record.vR5Person),
  VLicenseTag: record.VLicenseTag,
  vDriver: record.vDriver,
});
function readOut(drive: Drive) {
  // The reply has other names for these fields, and leaves out `vConfirmStatus`.
  const { vTestDriveID, dTstamp, vBid, vSalor, VTestProvince, VTestCity, vConfirmStatus, ...record } = drive.record;
  const province = provinces.find(({ value }) => value === VTestProvince);
  return {
    ...record,
    ...rowOf(drive),
    VBillno: drive.number,
    updateOn: drive.stamp,
    NBID: vBid,
    NSalorID: vSalor,
    vSalorName: personName(vSalor),
    vProdMixName: cars.find(({ iD }) => iD === record.NCarInfoID)?.vProdMixName ?? '',
    vBidName: outlets.find(({ iD }) => iD === vBid)?.vBName ?? '',
    vProvince: VTestProvince,
    vCity: VTestCity,
    vProvinceName: province?.text ?? '',
    vCityName: province?.children.find(({ value }) => value === VTestCity)?.text ?? '',
  };
}
const routeOf = ({ record }: Drive) => routes.find(({ vRoute }) => vRoute === record.VRoute);

/** The fields in which the photos are sent, and those for the ids under which they are kept. */
const photoFields = {
  vAttachmentOne: 'imgID01',
  vAttachmentSec: 'imgID02',
  vAttachmentThr: 'imgID03',
  vAttachmentFur: 'imgID04',
};
const changed = '该试驾单已被他人修改，请重新打开后再提交！';
function save(sent: Record<string, any>) {
  const stored = driveOf(sent.vTestDriveID);
  if (sent.vTestDriveID && !stored) return refused('试驾单不存在！');
  if (stored && stored.stamp !== sent.dTstamp) return refused(changed);
  // An id is the same, be it sent as a number or as text.
  const record = Object.fromEntries(Object.entries(sent).map(([name, value]) => [name, String(value ?? '')]));
  // "1" stands for a photo that is stored already.
  for (const [photo, id] of Object.entries(photoFields)) {
    if (record[photo] && record[photo] !== '1') record[id] = keepPicture(record[photo]);
    delete record[photo];
  }
  const drive: Drive = stored ?? {
    id: newId(),
    number: `SJ${newId()}`,
    status: '10',
    day: dayAgo(0),
    record,
    ratings: {},
    signature: '',
    stamp: '',
  };
  // `vConfirmStatus` is "10" when the drive is over.
  Object.assign(drive, { record, stamp: newStamp(), status: sent.vConfirmStatus === '10' ? '20' : drive.status });
  if (!stored) drives.unshift(drive);
  return done({ updateOn: drive.stamp, testDriveID: drive.id });
}

const factsOf = (one: Appointment) => ({
  vApptId: one.id,
  vBILLNO: one.number,
  dLine: one.day,
  vFromdName: one.source,
  vSaleType: '整车销售',
  vCusName: one.customer.name,
  vMobile: one.customer.phone,
  vCertificateNo: licenceOf(one.customer),
  vExperience: one.state,
  vReasonDesc: one.reason,
  dAdvise: one.advised,
  vUpdateOn: one.stamp,
});
const matches = ({ customer }: Appointment, text: string) =>
  customer.name.includes(text) || customer.phone.includes(text);
/** What the list's tabs show; "04" shows all. */
const states: Record<string, string> = { '01': '00', '02': '10', '03': '20' };

export default {
  zuv: {
    '/TestDrive/GetTestDriveCarList': () => done(null, cars),
    '/TestDrive/GetDriveRouteList': () => done(null, routes),
    '/TestDrive/GetDriveManagerList': (_, { userid }) =>
      done({ isSOLICITATION: specialists.some(({ id }) => id === userid) }, specialists.map(choiceOf)),
    '/TestDrive/GetProvinceCity': () =>
      done(
        null,
        provinces.map(({ value, text, children }) => ({
          value,
          text,
          children: children.map((city) => ({ value: city.value, text: city.text })),
        })),
      ),
    '/TestDrive/GetTestDriveList': ({ SelectValue, Page, Size, DataType }) =>
      done(
        null,
        pageOf(
          drives
            .map(rowOf)
            .filter(({ VStatus }) => !DataType || VStatus === DataType)
            .filter((row) => [row.VCusName, row.VMobile, row.VLicenseTag].some((text) => text.includes(SelectValue))),
          Page,
          Size,
        ),
      ),
    '/TestDrive/DeleteTestDriveInfo': ({ vID }) => {
      const at = drives.findIndex(({ id, status }) => id === vID && status === '10');
      if (at < 0) return refused('只能删除已申请的试驾单！');
      drives.splice(at, 1);
      return done();
    },
    '/TestDrive/GetTestDriveInfoByID': ({ TestDriveID }) => {
      const drive = driveOf(TestDriveID);
      return drive ? done(readOut(drive)) : refused('试驾单不存在！');
    },
    '/TestDrive/SaveTestDriveInfo': save,
    '/TestDrive/GetDriveAndEvaluateInfoByID': ({ TestDriveID }) => {
      const drive = driveOf(TestDriveID);
      if (!drive) return refused('试驾单不存在！');
      const rated = groups.map((group) => ({
        ...group,
        children: group.children.map((question) => {
          const given = drive.ratings[question.NQusID];
          const grades = dictionaries[question.VEvaluateType]!;
          const VEvaluateIndex = grades.findIndex(({ vDictChild }) => vDictChild === given) + 1;
          return {
            ...question,
            VEvaluateSum: grades.length,
            VEvaluateIndex,
            VEvaluateName: nameOf(question.VEvaluateType, given),
          };
        }),
      }));
      const { imgID, vRouteDesc } = routeOf(drive) ?? {};
      return done(
        { ...readOut(drive), imgID, vRouteDesc, VUserSign: drive.signature },
        drive.status === '30' ? rated : [],
      );
    },
    '/TestDrive/GetDriveRouteAndEvaluateInfoByID': ({ TestDriveID }) => {
      const drive = driveOf(TestDriveID);
      if (!drive) return refused('试驾单不存在！');
      const { imgID, vRouteDesc } = routeOf(drive) ?? {};
      return done({ imgID, vRouteDesc, updateOn: drive.stamp, nBookID: drive.record.nBookID }, groups);
    },
    '/TestDrive/SaveDriveEvaluateInfo': ({ TestDriveID, dTstamp, EvaluateResult, UserSign }) => {
      const drive = driveOf(TestDriveID);
      if (drive?.stamp !== dTstamp) return refused(changed);
      const ratings = Object.fromEntries(EvaluateResult.map(({ NQusID, VEvaluate }) => [NQusID, VEvaluate]));
      Object.assign(drive, { ratings, signature: UserSign, status: '30', stamp: newStamp() });
      return done();
    },

    '/TestDrive/GetApptDriveList': ({ vDataType, vSelectValue }) =>
      done(
        null,
        appointments
          .filter(({ state }) => vDataType === '04' || state === states[vDataType])
          .filter((one) => matches(one, vSelectValue))
          .map(factsOf),
      ),
    '/TestDrive/GetApptDriveListById': ({ vApptId }) => {
      const one = appointments.find(({ id }) => id === vApptId);
      return one ? done(factsOf(one)) : refused('预约单不存在！');
    },
    '/TestDrive/SaveApptDriveInfo': ({ vApptId, vExperience, vReasonDesc, vDadvise, vUpdateOn }) => {
      const one = appointments.find(({ id }) => id === vApptId);
      if (one?.stamp !== vUpdateOn) return refused('该预约单已被他人修改，请刷新后重试！');
      Object.assign(one, { state: vExperience, reason: vReasonDesc, advised: vDadvise, stamp: newStamp() });
      return done();
    },
    '/TestDrive/GetApptDriveSelectList': ({ vSelectValue, nBookOldID }) => {
      const taken = new Set(drives.map(({ record }) => record.nBookID).filter((id) => id !== nBookOldID));
      const free = appointments.filter((one) => one.state === '10' && !taken.has(one.id) && matches(one, vSelectValue));
      return done(null, free.map(factsOf));
    },
  },
} satisfies Answers;
