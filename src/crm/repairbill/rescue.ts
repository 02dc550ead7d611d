import { uploadException } from '../../common/error_report';
import { located, noPosition } from '../../common/location';
import { phone } from '../../common/phone';
import { askToGoOn, tellUser } from '../../common/ui/message_box';
import { newState } from '../../common/ui/submit';
import { closeWindow, fire, openEMPWindow } from '../../common/windows';
import { addPoint, getBillCache, listedBills, saveLocationList, trackPoint } from '../rescue/track';
import { wayTo } from '../rescue/way_to';
import { BillState, ExceptionType } from './bill';
import { stateOf } from './reached';
import { shell } from './shell';
import type { BillWork, OwnSteps } from './work';

const map = 'crm/views/repairbill/baiduMap';
const tracking = 'crm/views/REZUInitPage';

const questions = {
  [BillState.rescueDeparted]: '注意：只有点击救援出发的用户才可以点击救援到达，点确定返回，点击取消继续操作！',
  [BillState.rescueArrived]: '是否确定救援到达？点确定返回，点取消继续操作！',
};
/** A fix without a place is told like no fix at all. */
const nowhere = { text: noPosition, show: 'box' } as const;

/** The bill only shows that somebody has set off. That it was this user shows in his own list, which may be late. */
const isOut = (vBillNo: string) =>
  newState(
    async (quiet) => {
      const state = await stateOf(vBillNo, quiet);
      if (state !== BillState.rescueDeparted) return state;
      const own = (await listedBills(quiet)) || [];
      return own.includes(vBillNo) ? state : undefined;
    },
    BillState.appraised,
    [BillState.rescueDeparted],
  );

/**
 * A rescue's departure and arrival: each is sent with the place where it happens. Between them the hidden screen
 * `REZUInitPage` records the way and sends it.
 */
export function rescueSteps(work: BillWork): Pick<OwnSteps, 'rescue' | 'jumpRescueStartAndEnd'> {
  const { vBillNo } = work;

  function rescue() {
    if (work.nextState() === BillState.rescueDeparted) return jumpRescueStartAndEnd();
    if (work.checkScanFlag()) return work.checkException(ExceptionType.rescueArrival);
  }

  async function jumpRescueStartAndEnd() {
    const state = work.nextState() as keyof typeof questions;
    if (!(await askToGoOn(questions[state]))) return phone.dialogs.toast('尚未提交');
    // The bill's shell has already asked for the permission.
    const place = await located({ mask: '正在加载中..', permission: false, notConverted: nowhere });
    if (!place.ok)
      return uploadException(place.end === 'noFix' ? 'currLocationCB' : 'TranslateToBMapPoint', place.message);
    const point = trackPoint(place.record)!;
    const isOver = state === BillState.rescueArrived;
    // The arrival ends the track, so all points that could not be sent earlier go along with it.
    if (isOver) addPoint(point, vBillNo);
    // A phone that has not recorded this rescue has no track, and sends the point alone.
    const cached = isOver ? getBillCache(vBillNo) : [];
    const track = cached.length ? cached : [point];
    return work.goTo(state, {
      post: (quiet) =>
        saveLocationList(vBillNo, track, { vStatusNew: state, exceptionInfo: work.exceptionInfo() }, quiet),
      proof: isOver ? undefined : isOut(vBillNo),
      refused: tellUser,
      after: isOver ? arrived : departed,
    });
  }

  async function departed() {
    fire(tracking, 'addBillToCache', { vBillNo });
    const bill = await work.readBill();
    if (bill) openEMPWindow(map, wayTo(bill), { shown: () => closeWindow(shell, { slide: 0 }) });
  }

  async function arrived() {
    fire(tracking, 'removeBillFromCache', { vBillNo });
    await tellUser('操作成功，退出当前页面？');
    closeWindow(map, { slide: 0 });
    closeWindow(shell);
  }

  return { rescue, jumpRescueStartAndEnd };
}
