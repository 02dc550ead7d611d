import { type Answers, done, refused } from '../server';
import { people } from '../world';

const picture = (vCode: string, vName: string, vDesc: string) => ({
  vCode,
  vName,
  vDesc,
  vMustFill: '1',
  nMaxNum: 3,
  vStop: '0',
  vOnlineUse: '0',
  vScanType: '',
  vTargetWidth: '',
});
const pictures = [
  picture('01', '车辆正面', '拍清车牌和整车正面'),
  picture('02', '里程表', '拍清仪表盘上的里程数'),
  picture('03', '故障部位', '从近处拍清故障零件'),
];
const states = { '10': '待受理', '20': '已受理', '23': '救援出发', '24': '救援到达', '30': '维修中', '40': '已完工' };

export default {
  crm: {
    '/BillTest/GetUserInfo': ({ vUserID }) => {
      const person = people.find(({ id }) => id === String(vUserID));
      if (!person) return refused('没有此用户');
      return done(null, null, {
        vData: {
          nOperatorID: `5${person.id}`,
          vLoginKey: `practice-${person.id}`,
          vToken: `practice-${person.id}`,
          vUserName: person.name,
        },
        vDataList: [{ vTransCode: 'APP_ZR_BILL' }],
        vDataList2: ['1', '2', '3'].map((vServiceType) => ({ vServiceType, vPicClassList: pictures })),
        vDataList4: Object.entries(states).map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME })),
      });
    },
    '/BillTest/QueryTipNum': () =>
      done(null, null, {
        vDataList: [
          { vTransCode: 'APP_ZR_BILL_01', nNum: 5 },
          { vTransCode: 'APP_ZR_BILL_02', nNum: 1 },
        ],
      }),
    '/BillTest/GetFeedBackBillCount': () =>
      done(null, null, { vData: { countUnFeed: 2, countFeeding: 4, countFeeded: 31 } }),
    '/BillTest/UploadException': () => done(),
  },
} satisfies Answers;
