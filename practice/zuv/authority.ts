import { type Answers, done, refused } from '../server';
import { ago } from '../world';
import { home, newId, staff } from './story';

/** Who of a dealer's staff may report repairs, and on which phone. The maker decides on every application. */

interface Application {
  id: string;
  at: string;
  NPersonID: string;
  vPersonName: string;
  vTel: string;
  VAppRole: string;
  VBillType: string;
  /** "01" waits, "02" is granted, "03" refused. */
  VStatus: string;
}
const roles: Record<string, string> = { FWGW: '服务顾问', XLG: '维修技师' };
const kinds: Record<string, string> = { '01': '新增用户', '02': '用户解绑', '03': '取消权限' };

export const employees = [
  ...staff,
  { id: '505', login: 'SVC05', name: '孙志刚', phone: '13515310061' },
  { id: '506', login: 'SVC06', name: '周大勇', phone: '13515310062' },
  { id: '507', login: 'SVC07', name: '吴新宇', phone: '13515310063' },
].map(({ id, login, name, phone }, at) => ({
  vPerson: `YG${1001 + at}`,
  vPersonName: name,
  vTel: phone,
  vSex: name === '刘敏' ? '女' : '男',
  vLogin: login,
  NPerson: `${1001 + at}`,
  NPersonID: id,
}));
const apply = (person: (typeof employees)[number], more: Partial<Application>): Application => ({
  id: newId(),
  at: ago(0),
  NPersonID: person.NPersonID,
  vPersonName: person.vPersonName,
  vTel: person.vTel,
  VAppRole: 'XLG',
  VBillType: '01',
  VStatus: '01',
  ...more,
});
const applications = employees.slice(1).map((person, at) =>
  apply(person, {
    at: ago(at * 3 + 1, 8 + at, 20),
    VAppRole: at % 2 ? 'XLG' : 'FWGW',
    VStatus: ['02', '01', '03'][at] ?? '02',
  }),
);
const waiting = () => applications.filter(({ VStatus }) => VStatus === '01');

export default {
  zuv: {
    '/CRMRepair/GetAuthorityList': ({ vPersonName, vTel, VStatus, vAppRole }) =>
      done(
        null,
        applications.filter(
          (one) =>
            one.vPersonName.includes(vPersonName) &&
            one.vTel.includes(vTel) &&
            (!VStatus || one.VStatus === VStatus) &&
            (!vAppRole || one.VAppRole === vAppRole),
        ),
      ),
    '/CRMRepair/SaveAuthorityList': ({ NPersonID, VBillType }) => {
      const latest = applications.find((one) => one.NPersonID === NPersonID);
      if (!latest) return refused('员工不存在！');
      if (waiting().some((one) => one.NPersonID === NPersonID)) return refused('该员工有申请正在审核，请稍后再试！');
      applications.unshift({ ...latest, id: newId(), at: ago(0), VBillType, VStatus: '01' });
      return done();
    },
    '/CRMRepair/GetAuthoritySelectStaff': ({ vSearchText }) =>
      done(
        null,
        employees.filter((one) => Object.values(one).some((text) => text.includes(vSearchText))),
      ),
    // Its name says "get", but it hands in an application.
    '/CRMRepair/GetAuthorityForm': ({ VAppRole, NPersonID, VTelAppIMEI }) => {
      const person = employees.find((one) => one.NPersonID === NPersonID);
      if (!person || !VTelAppIMEI) return refused('员工或手机信息不完整！');
      if (waiting().some((one) => one.NPersonID === NPersonID)) return refused('该员工已有待审核的申请！');
      applications.unshift(apply(person, { VAppRole }));
      return done();
    },
  },
  crm: {
    '/BillTest/GetNewUserApp': () =>
      done(null, null, {
        vStatus: '1',
        vDataList: waiting().map(({ id, at, vPersonName, VAppRole, VBillType }) => ({
          ID: id,
          vDlr: home.code,
          vDlrName: home.name,
          vAppTime: at,
          vUserName: vPersonName,
          vRoleName: roles[VAppRole],
          vAppType: VBillType,
          vAppTypeName: kinds[VBillType],
        })),
      }),
    '/BillTest/DealNewUserApp': ({ NAppID, vDealFlag }) => {
      const one = waiting().find(({ id }) => id === NAppID);
      if (!one) return { ...refused('该申请已处理，请刷新！'), vStatus: '0' };
      one.VStatus = vDealFlag === '1' ? '02' : '03';
      // Whoever has his phone unbound or his right cancelled loses the grant that he had.
      if (one.VBillType !== '01' && vDealFlag === '1')
        for (const old of applications.filter((other) => other.VBillType === '01' && other.NPersonID === one.NPersonID))
          applications.splice(applications.indexOf(old), 1);
      return done(null, null, { vStatus: '1' });
    },
  },
} satisfies Answers;
