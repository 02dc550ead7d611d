/*
 * Answers the requests for lists of bills, for one bill in detail and for its progress from report
 * to completion, and supplies the helpers that the neighbouring files build their replies with. A
 * request that names a bill usually passes through `on`, which finds it and hands it to the
 * handler. Changes of state go through `move` from the story, which returns a refusal or nothing;
 * `ended` or `denied` turns that into a reply. The bill's `course` is the shared record behind
 * creation day, phase times and time limits: its first entry is the creation, its last the start
 * of the current phase.
 */
import { BillState, MenuType, ServiceType } from '../../src/crm/repairbill/bill';
import { type Answers, done, refused, type Session } from '../server';
import { isoDay, moment } from '../world';
import {
  type Bill,
  billOf,
  bills,
  faultParts,
  firstService,
  giveBack,
  goods,
  groups,
  hour,
  isOver,
  move,
  type Point,
  rescuesOf,
  stateNames,
  stopReasons,
  typeNames,
} from './story';

/** Replies say twice how it went, since some readers look at one field and some at the other. */
export const answered = <T extends object>(more = {} as T) => ({ ...done(), vStatus: '1', ...more });
export const denied = (message: string) => ({ ...refused(message), vStatus: '0' });
/**
 * Goes by truthiness, so a date or an object gives "1", while undefined, null, 0 and an empty text
 * give "0".
 */
const flag = (is: unknown) => (is ? '1' : '0');
export const reachedAt = ({ course }: Bill, state: string) => {
  // Takes the first match, so a state that was entered twice shows its earlier time. A state never
  // reached gives an empty text.
  const step = course.find((one) => one.state === state);
  return step ? moment(step.at) : '';
};
/** Where a photo can be downloaded. */
export const photoPath = (id?: string) => (id ? `/BillTest/DownloadPic?vBillNo=0&nPicId=${id}&vPicType=0` : '');
/** How a bill shows a paper's review: "1" means not passed, which is true of a rejected paper and of one that waits. */
const reviewFlag = { '': '0', waiting: '1', rejected: '1', approved: '2' };

/** A bill as its own screens see it. */
export function recordOf(bill: Bill) {
  const { vehicle, fault, letter, sheet, track } = bill;
  // The symptom is searched only within this part. If the part's code is unknown, both names stay
  // empty.
  const part = faultParts.find(({ code }) => code === fault.part);
  const { keyAccount } = vehicle;
  // Key accounts need a licence photo, a letter and a sheet. Without a letter photo such a bill
  // has vNeedAppPic "1" and vExistsWTS "0"; with one the two swap. The review messages are filled
  // in whatever the review's state, so the flags beside them tell whether a review is open.
  // vServiceUpgrade is a number, unlike the flags, which are text.
  return {
    vBillNo: bill.number,
    vStatus: bill.state,
    vServiceType: bill.type,
    vServiceTypeName: typeNames[bill.type] ?? '',
    vBillSource: bill.source,
    vCustName: bill.sender.name,
    vCustTel: bill.sender.phone,
    vDesc: bill.call,
    vRemindText: bill.urgent ? '客户在路边等待，请尽快联系！' : '',
    vServiceFirstFaultName: part?.name ?? '',
    vServiceSecondName: part?.symptoms.find(({ code }) => code === fault.symptom)?.name ?? '',
    vOhterFault: fault.other,
    vClientFirstName: bill.chosen?.part ?? '',
    vClientSecondName: bill.chosen?.symptom ?? '',
    vClientOther: bill.call,
    vGoodsTypeName: goods[bill.goods] ?? '',
    vServiceTag: keyAccount ? '大客户' : '',
    vCusLevelDesc: keyAccount ? '战略客户' : '普通客户',
    vOrderedDesc: '电话报修',
    vOrderedFlag: flag(bill.booked),
    vOrderedDate: bill.booked ? isoDay(bill.booked) : '',
    vOrderedTime: bill.booked ? moment(bill.booked).slice(11, 16) : '',
    vRepairTypeName: '24小时',
    vLevelName: bill.urgent ? '非常紧急' : '紧急',
    vStopTypeName: stopReasons[bill.stopped?.type ?? ''] ?? '',
    vStopReason: bill.stopped?.reason ?? '',
    vAddress: bill.address,
    vEngine: vehicle.engine,
    vVIN: vehicle.vin,
    vVehicleType: vehicle.model.name,
    vLicence: vehicle.licence,
    dBuyTime: isoDay(vehicle.bought),
    dMaintainTime: firstService(vehicle.bought),
    vBeginLon: String(track[0]?.lng ?? ''),
    vBeginLat: String(track[0]?.lat ?? ''),
    vEndLon: String(bill.place.lng),
    vEndLat: String(bill.place.lat),
    vRescueStartTime: reachedAt(bill, BillState.rescueDeparted),
    vRescueArrivalTime: reachedAt(bill, BillState.rescueArrived),
    vMaintenanceStartTime: reachedAt(bill, BillState.repairing),
    vMaintenanceOverTime: reachedAt(bill, BillState.complete),
    vImagePaths: bill.photos.map(({ id }) => `/BillTest/DownloadPic?nPicId=${id}`).join(','),
    vServiceUpgrade: Number(bill.campaigns.some(({ state }) => state === 'open')),
    vShowYczd: '1',
    vIsCanSupport: '1',
    vIsExistSupport: flag(bill.support),
    vIsCanComplete: bill.support?.mayComplete() ?? '0',
    vNeedAdtWTS: flag(keyAccount),
    vExistsWTS: flag(letter.photo),
    vWTSAdtFlag: reviewFlag[letter.review],
    vAdtWaringMsg: letter.review === 'rejected' ? '委托书审核未通过，请重新申请！' : '委托书正在审核，请稍后再试！',
    vIsTestCar: flag(vehicle.testCar),
    vNeedLicensePic: flag(keyAccount && !bill.licenceReason && !bill.photos.some(({ kind }) => kind === 'XSZ')),
    vNeedAppPic: flag(keyAccount && !letter.photo),
    vNeedJSDPic: flag(keyAccount && !sheet.photo),
    vExistsDMSWTS: flag(bill.dealerLetter),
    vNeedJSD: flag(keyAccount),
    vExistsJSD: flag(sheet.photo),
    vNeedAdtJSD: flag(keyAccount),
    vJSDAdtFlag: reviewFlag[sheet.review],
    vJSDAdtWaringMsg: sheet.review === 'rejected' ? '结算单审核未通过，请重新申请！' : '结算单正在审核，请稍后再试！',
  };
}

/** A bill as lists show it. */
export const rowOf = (bill: Bill) => ({
  vBillNo: bill.number,
  vStatus: bill.state,
  vStatusName: stateNames[bill.state],
  vServiceType: bill.type,
  vServiceTypeName: typeNames[bill.type] ?? '',
  vCustName: bill.sender.name,
  vCustTel: bill.sender.phone,
  vLicence: bill.vehicle.licence,
  vAddress: bill.address,
  dCreateTime: moment(bill.course[0]!.at),
  vAllowStop: flag(!isOver(bill)),
});
export const createdBetween = (from: string, to: string) => (bill: Bill) => {
  const day = isoDay(bill.course[0]!.at);
  // Both ends count. The days are compared as text, which works only while `from` and `to` are
  // written the way isoDay writes them. An empty `to` matches no bill.
  return day >= from && day <= to;
};
/**
 * In these states a bill waits in the handling tab whatever its service type.
 */
const beforeAppraisal: BillState[] = [BillState.reported, BillState.accepted, BillState.arrived];
/** What waits in a tab of the task list. */
export const tasks = (menu: MenuType) =>
  bills.filter(({ state, type }) => {
    const isRescue = type === ServiceType.rescue;
    // Such a bill shows up under both handling and photos, so the counts of the tabs can add up to
    // more than the number of bills. An appraised rescue has to depart first and stands in the
    // rescue tab instead.
    const mayBegin = state === BillState.appraised && !isRescue;
    if (menu === MenuType.handle) return beforeAppraisal.includes(state) || mayBegin;
    if (menu === MenuType.rescue)
      return isRescue && (state === BillState.appraised || state === BillState.rescueDeparted);
    if (menu === MenuType.photos) return mayBegin || state === BillState.rescueArrived || state === BillState.repairing;
    // Reached by the remaining menu value. Bills that are complete or stopped are in no tab.
    return state === BillState.photographed;
  });
export const menus = Object.values(MenuType);

/** Hours that the service gives a phase. */
export const limits: Partial<Record<BillState, number>> = {
  [BillState.reported]: 1,
  [BillState.accepted]: 1,
  [BillState.arrived]: 1,
  [BillState.appraised]: 4,
  [BillState.rescueDeparted]: 3,
  [BillState.rescueArrived]: 2,
  [BillState.repairing]: 30,
  [BillState.photographed]: 30,
};

/** Answers for the bill that a request names. */
export const on =
  <Data extends { vBillNo: string }, Reply>(act: (bill: Bill, data: Data, session: Session) => Reply) =>
  (data: Data, session: Session) => {
    const bill = billOf(data.vBillNo);
    // For an unknown number `act` does not run, so handlers need no check of their own. Whatever
    // `act` returns, a promise included, is passed on as it is.
    return bill ? act(bill, data, session) : denied('工单不存在！');
  };
/**
 * The message goes out only on success; a refusal replaces it.
 */
const ended = (refusal: string | undefined, message = '') => (refusal ? denied(refusal) : answered({ message }));

function update(bill: Bill, data: Record<string, any>, { userid }: Session) {
  const { vServiceType, vStatusNew, nRepairGroupId, vCustName, vCustTel } = data;
  // Details can be changed only while the bill is just reported. This stands before `move`, so it
  // tests the state in which the request found the bill.
  if (bill.state === BillState.reported) {
    // A service type that is already set stays; the request only fills an empty one.
    bill.type ||= vServiceType;
    // Name and phone are replaced together, and a request without a name leaves the sender alone.
    if (vCustName) bill.sender = { name: vCustName, phone: vCustTel };
    bill.fault = {
      part: data.vServiceFirstFaultCode,
      symptom: data.vServiceSecondCode,
      other: data.vOhterFault ?? '',
    };
    bill.goods = data.vGoodsType;
  }
  // Undefined if the request names no known group; `move` gets it either way.
  const group = groups.find(({ id }) => id === nRepairGroupId);
  const refusal = move(bill, vStatusNew, userid, group);
  // The text is put together after `move`, so it names the state the bill has by then.
  return ended(refusal, `操作成功，工单状态：${stateNames[bill.state]}`);
}

/** A piece of the track, and with it the rescue's departure or arrival. */
function track(bill: Bill, { vStatusNew, locationList }: Record<string, any>, { userid }: Session) {
  // With a new status the move comes first, and a refusal ends the request before any point is
  // stored. Without one, points are taken only while the rescue is on its way.
  if (vStatusNew) {
    const refusal = move(bill, vStatusNew, userid);
    if (refusal) return denied(refusal);
  } else if (bill.state !== BillState.rescueDeparted) return denied('该工单不在救援途中！');
  const points: Point[] = locationList.map((point: Record<string, unknown>) => ({
    lng: Number(point.lontitude),
    lat: Number(point.latitude),
  }));
  // Added at the end, so the first point stays the start of the journey, which recordOf gives as
  // vBeginLon and vBeginLat.
  bill.track.push(...points);
  return answered();
}

/**
 * The two list queries and the query by user name no single bill and so do without `on`.
 * GetManyRptBillDetail takes several numbers separated by commas and drops unknown ones: of two
 * numbers with one unknown, one record comes back.
 */
export default {
  crm: {
    '/BillTest/RepairBillQuery': ({ vQueryType }) =>
      answered({
        vDataList: tasks(vQueryType).map(rowOf),
        vDataList2: menus.map((menu) => ({ vQueryType: menu, nNum: tasks(menu).length })),
      }),
    '/BillTest/ManagerBillQuery': ({ vEngine, vBeginDate, vEndDate, vStatue }) =>
      answered({
        vDataList: bills
          .filter(({ state, vehicle }) => (!vStatue || state === vStatue) && vehicle.engine.includes(vEngine))
          .filter(createdBetween(vBeginDate, vEndDate))
          .map(rowOf),
      }),
    '/BillTest/RepairBillQueryDetail': on((bill) =>
      answered({
        vData: recordOf(bill),
        vDataList: Object.entries(typeNames).map(([VSERVICETYPE, VSERVICETYPENAME]) => ({
          VSERVICETYPE,
          VSERVICETYPENAME,
        })),
        vDataList1: Object.entries(goods).map(([VGOODSTYPE, VGOODSTYPENAME]) => ({ VGOODSTYPE, VGOODSTYPENAME })),
        vDataList2: Object.entries(stopReasons).map(([VSTOPTYPE, VSTOPTYPENAME]) => ({ VSTOPTYPE, VSTOPTYPENAME })),
        vDataList3: faultParts.map(({ code, name, symptoms }) => ({
          vServiceFirstvCode: code,
          vServiceFirstName: name,
          vServiceSecondOptions: symptoms.map((symptom) => ({
            vServiceSecondCode: symptom.code,
            vServiceSecondName: symptom.name,
          })),
        })),
      }),
    ),
    '/BillTest/RepairBillQueryRemaining': on((bill) => {
      const dNow = Math.floor(Date.now() / 1000);
      const since = Math.floor(bill.course.at(-1)!.at.getTime() / 1000);
      // dRemaining is the moment the phase runs out, in seconds like dNow, not a duration. A bill
      // appraised at second 1000000 gets 1000000 + 4 * 3600 = 1014400. A state without a limit
      // gets the moment it began.
      return answered({ vData: { dNow, dRemaining: since + (limits[bill.state] ?? 0) * 3600 } });
    }),
    '/BillTest/RepairBillStatusUpdate': on(update),
    '/BillTest/RefuseBill': on((bill) => ended(giveBack(bill))),
    '/BillTest/StopBill': on((bill, { vStopType, vStopBillReason }, { userid }) => {
      const refusal = move(bill, BillState.stopped, userid);
      // Recorded only if the move succeeded, so a refused stop leaves no reason on the bill.
      if (!refusal) bill.stopped = { type: vStopType, reason: vStopBillReason };
      return ended(refusal);
    }),

    '/BillTest/GetOutBillByOprtID': (_data, { userid }) =>
      answered({ vDataList: rescuesOf(userid).map(({ number }) => ({ vBillNo: number })) }),
    '/BillTest/GetManyRptBillDetail': ({ vBillNo }) =>
      answered({
        vDataList: vBillNo
          .split(',')
          .flatMap((number) => billOf(number) ?? [])
          .map(recordOf),
      }),
    '/BillTest/UpdateOutBillStatus': on(track),
  },
  dud: {
    /** A bill whose time is up wants a reason. */
    '/interven/app/getRepairStatus': ({ vBillNo }) => {
      const bill = billOf(vBillNo);
      const limit = bill && limits[bill.state];
      // An unknown bill or a state without a limit stops at the first test, so the course is read
      // only when there is a bill. In repair the limit is 30 hours: after 31 the bill is late,
      // after exactly 30 not yet.
      const late = !!limit && Date.now() - bill.course.at(-1)!.at.getTime() > limit * hour;
      // This reply has its own form, without `answered`. An unknown bill also gets code "S", with
      // count 0, and the list of reasons comes even when nothing is late.
      return {
        code: 'S',
        msg: '',
        count: Number(late),
        data: {
          status: { vReasonEditDlr: flag(late), vUnsTypeText: '服务时效超时' },
          reasonList: ['配件未到', '人员不足', '客户原因', '道路拥堵'].map((V_ITEM_VALUE, at) => ({
            V_ITEM_CODE: `0${at + 1}`,
            V_ITEM_VALUE,
          })),
        },
      };
    },
  },
} satisfies Answers;
