import type { Sent } from '../../src/common/services';
import type { Answers } from '../server';
import { dayAgo, dealers, dice, isoDay, moment, pick } from '../world';
import { answered, denied } from './bills';
import { type Bill, before, bills, billsBehind, hour, station } from './story';
import { departmentNames, isBehind } from './voice_sorts';

/** The call centre's work orders: what customers have called about, and what was answered. */

/** A step in an order's history. */
interface Entry {
  at: Date;
  /** 1: the customer called; 2: he was answered; 3: he was called back. */
  kind: 1 | 2 | 3;
  facts: Record<string, string>;
}
interface Topic {
  name: string;
  /** The kind of complaint; a topic that is no complaint has none. */
  kind?: string;
  call: string;
}
interface WorkOrder {
  number: string;
  state: keyof typeof states;
  topic: Topic;
  /** Who took the call, by the number of his seat. */
  seat: string;
  /** The repair bill of the customer's vehicle. */
  about: Bill;
  called: Date;
  /** Whether it may be handed over to a department, and the one that it was handed over to. */
  handOver: boolean;
  department?: string;
  /** The member of the service network that is complained about. */
  member: (typeof dealers)[number];
  history: Entry[];
}

const topics: Topic[] = [
  { name: '产品咨询 / 使用保养', call: '首保里程到了，想了解保养项目和附近服务站的工位情况，周末是否可以进站。' },
  {
    name: '服务投诉 / 维修质量',
    kind: '服务投诉',
    call: '上周更换的水泵又开始漏水，已经第二次进站。\n客户要求免费返修，并说明原因。',
  },
  { name: '配件咨询 / 订货进度', kind: '备品投诉', call: '后处理传感器订货已经 12 天，还没有到站，车辆一直停着。' },
  {
    name: '产品投诉 / 动力系统',
    kind: '产品投诉',
    call: '爬坡时动力不足，油耗比同批车辆高约 4 升，要求技术人员上门检查。',
  },
  {
    name: '销售投诉 / 交车手续',
    kind: '销售投诉',
    call: '购车时承诺的随车工具和首保券没有给齐，联系销售顾问没有答复。',
  },
];
/** What an answer has to tell, and the states that it can give the order. */
const questions = [
  { VDictItem: 'F1', VDictDes: '原因分析：' },
  { VDictItem: 'F2', VDictDes: '处理结果：' },
  { VDictItem: 'F3', VDictDes: '客户是否认可：' },
];
const outcomes: { VDictItem: WorkOrder['state']; VDictDes: string }[] = [
  { VDictItem: '02', VDictDes: '处理中' },
  { VDictItem: '03', VDictDes: '已解决' },
];
const departments = departmentNames.map((vDeptName, at) => ({ nDeptID: 41 + at, vDeptName }));
const states = { '01': '待反馈', '02': '反馈中', '03': '已完结' };
const answerOf = (vFeedStatusName: string, vReplyContext: string) => ({
  vReplyDept: station.name,
  vOprt: '李晓明',
  vFeedStatusName,
  vReplyContext,
});

const roll = dice(23);
export const orders: WorkOrder[] = Array.from({ length: 64 }, (_, at) => {
  const topic = topics[at % topics.length]!;
  const about = bills[at % bills.length]!;
  const seat = `80${12 + (at % 9)}`;
  const called = before(at * 11 + 1 + roll() * 6);
  // The newest orders have no answer yet. The next ones and a few old ones have a first answer, but no final one.
  const state = at < 5 ? '01' : at < 9 || [12, 19, 26].includes(at) ? '02' : '03';
  const number = `GD2026${508213 - at * 3}`;
  billsBehind.set(number, about);
  const after = (time: number) => new Date(called.getTime() + time * hour);
  const history: Entry[] = [
    {
      at: called,
      kind: 1,
      facts: {
        serviceCatalog: topic.name,
        answerPeople: seat,
        callTheContent: topic.call,
        processingAfter: '已安抚客户并登记，转服务站处理。',
      },
    },
  ];
  if (state !== '01')
    history.push({
      at: after(2),
      kind: 2,
      facts: answerOf(
        state === '02' ? '处理中' : '已解决',
        '原因分析：密封圈老化\n处理结果：已安排免费返修\n客户是否认可：认可',
      ),
    });
  if (state === '03')
    history.push({
      at: after(30),
      kind: 3,
      facts: { vReviewResults: '客户满意', vSuggestion: '无需继续跟进，工单关闭。' },
    });
  return {
    number,
    state,
    topic,
    seat,
    about,
    called,
    handOver: at % 3 !== 1,
    history,
    // Squared, so that the first dealers have the most orders.
    member: pick(dealers, roll() ** 2),
  };
});
const idOf = ({ number }: WorkOrder) => `9${number.slice(-6)}`;
const orderOf = (number: string) => orders.find((order) => order.number === number);
export const inDays = ({ called }: WorkOrder, from: string, to: string) => {
  const day = isoDay(called);
  // A month alone means all of its days.
  return (!from || day >= from) && (!to || day.slice(0, to.length) <= to);
};

export const rowOf = (order: WorkOrder) => {
  const answer = order.history.find(({ kind }) => kind === 2);
  return {
    ID: idOf(order),
    vBillNo: order.number,
    EventID: `E${idOf(order)}`,
    vReferID: `R${idOf(order)}`,
    vCallCenterPsnName: order.seat,
    vServiceType: order.topic.name,
    vDate: moment(order.called),
    vCstmname: order.about.sender.name,
    vCallTel: order.about.sender.phone,
    vCanHandOver: order.handOver ? '1' : '0',
    vDepartmentName: order.department ?? '服务站',
    vStateFeedback: states[order.state],
    // When it was handed over isn't kept: the time of the call stands in for that.
    vOverTime: order.department ? moment(order.called) : '',
    vFeedbackTime: answer ? moment(answer.at) : '',
    vInformationLevel: order.topic.kind ? '重要' : '一般',
  };
};
/** The station's own orders: one that was handed over belongs to another department. */
const own = () => orders.filter(({ department }) => !department);
const count = (state: string, since = '') =>
  own().filter((order) => order.state === state && inDays(order, since, dayAgo(0))).length;

const provinces = [...new Set(dealers.map(({ province }) => province))].map((vProName, at) => ({
  nProID: at + 1,
  vProName,
}));
const members = dealers.map(({ id, name }) => ({ nId: id, vBranchName: name }));

const complaints = (data: Sent<'/BillTest/QueryOrderListStatistics'>) =>
  orders.filter(
    (order) =>
      order.topic.kind &&
      inDays(order, data.vBeginDate, data.vEndDate) &&
      (!Number(data.nProID) || provinces[Number(data.nProID) - 1]?.vProName === order.member.province) &&
      (!Number(data.nId) || order.member.id === data.nId),
  );

export default {
  crm: {
    '/BillTest/GetFeedBackBillCount': () =>
      answered({
        vData: {
          vOrgFlag: 'FWZ',
          countUnFeed: count('01'),
          countFeeding: count('02'),
          // The list of finished orders opens with these seven days.
          countFeeded: count('03', dayAgo(6)),
        },
      }),
    '/BillTest/GetFeedBackBills': ({ vPersonNo, vQueryType, vBeginDate, vEndDate, vSearchCode, vSearchItem }) =>
      answered({
        // "00" asks for the station's orders in all states, "04" for everybody's, behind a figure of the statistics.
        vDataList: (vQueryType === '04' ? orders : own())
          .filter((order) => ['00', '04'].includes(vQueryType) || order.state === vQueryType)
          .filter((order) => inDays(order, vBeginDate, vEndDate) && order.seat.includes(vPersonNo))
          .filter((order) => !vSearchItem || isBehind(order, vSearchCode ?? '', vSearchItem))
          .map(rowOf),
      }),
    '/BillTest/GetOneFeedBackBill': ({ vBillNo }) => {
      const order = orderOf(vBillNo);
      if (!order) return denied('工单不存在！');
      const opinion = order.history.find(({ kind }) => kind === 1)!.facts.processingAfter;
      return answered({
        vData: {
          ID: `F${idOf(order)}`,
          vCallTime: moment(order.called),
          vCallContent: order.topic.call,
          VOpinion: opinion,
        },
        vDataList: outcomes,
        vDataList1: questions,
      });
    },
    '/BillTest/CommitFeedBack': ({ vBillNo, vFeedContent, vFeedBackState }) => {
      const order = orderOf(vBillNo);
      const outcome = outcomes.find(({ VDictItem }) => VDictItem === vFeedBackState);
      if (!order || !outcome) return denied('反馈状态无效！');
      if (order.state === '03') return denied('工单已完结，不能再反馈！');
      order.state = outcome.VDictItem;
      order.history.push({ at: new Date(), kind: 2, facts: answerOf(outcome.VDictDes, vFeedContent) });
      return answered();
    },
    '/BillTest/GetDeptList': () => answered({ vDataList: departments }),
    '/BillTest/HandoverBill': ({ vBillNo, nDeptID }) => {
      const order = orderOf(vBillNo);
      const department = departments.find((one) => one.nDeptID === Number(nDeptID));
      if (!order || !department) return denied('部门不存在！');
      order.department = department.vDeptName;
      return answered({ message: `工单已转交到${department.vDeptName}` });
    },
    '/BillTest/GetAllFeedBackBillDetail': ({ vBillNo }) => {
      const order = orderOf(vBillNo);
      if (!order) return denied('工单不存在！');
      const ReplyInfo = [...order.history].reverse().map(({ at, kind, facts }) => ({
        IsLightalk: kind,
        vGroupDate: isoDay(at),
        vReplyDate: moment(at),
        ...facts,
      }));
      return answered({ vDataList: [{ ReplyInfo }] });
    },

    '/BillTest/GetOrderListLeaderSeeInit': () =>
      answered({
        vDataList: provinces,
        vDataList2: members,
        vDataList3: Object.entries(states).map(([vJobType, vJobTypeName]) => ({ vJobType, vJobTypeName })),
      }),
    '/BillTest/QueryOrderListLeaderSee': (data) =>
      answered({
        vDataList: complaints(data)
          .filter(({ state }) => !Number(data.vJob) || state === data.vJob)
          .filter(({ about }) => about.vehicle.engine.includes(data.vEngineCode ?? ''))
          .map((order) => {
            const { vReferID, vServiceType, ...row } = rowOf(order);
            return {
              ...row,
              ReferID: vReferID,
              vsServiceType: vServiceType,
              orderID: row.ID,
              nEventID: row.EventID,
              vBranchName: order.member.name,
              vJobTypeName: states[order.state],
              vQtyTypeName: order.topic.kind,
              nServiceHours: `${Math.round((order.history.at(-1)!.at.getTime() - order.called.getTime()) / hour)} 小时`,
            };
          }),
      }),
    '/BillTest/GetOrderListStatisticsInit': () => answered({ vDataList: provinces, vDataList2: members }),
    '/BillTest/QueryOrderListStatistics': (data) => {
      const found = complaints(data);
      return answered({
        vDataList: dealers.flatMap(({ id, name, province }) => {
          const all = found.filter(({ member }) => member.id === id);
          const countOf = (kind: string) => all.filter(({ topic }) => topic.kind === kind).length;
          return all.length
            ? {
                vProName: province,
                vBranchName: name,
                nQtyChanPin: countOf('产品投诉'),
                nQtyXiaoShou: countOf('销售投诉'),
                nQtyFuWu: countOf('服务投诉'),
                nQtyBeiPin: countOf('备品投诉'),
                nSum: all.length,
              }
            : [];
        }),
      });
    },
  },
} satisfies Answers;
