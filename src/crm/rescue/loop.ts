import { uploadException } from '../../common/error_report';
import { baiduLocation, type FixCallback } from '../../common/location';
import { errorText } from '../../common/log';
import { phone } from '../../common/phone';
import { GetMenuCache } from '../../common/settings';
import { fireOpener } from '../../common/windows';
import { askService, quietly } from '../service';
import { addBillCache, addPoint, getCacheBillLocation, removeBillCache, saveLocationList, trackPoint } from './track';

/** Every five minutes, for all rescues together. */
const period = 300000;
let running = false;

/**
 * Follows the rescues under way, if there are any, and tells the main screen of them. `here`: this phone does the
 * tracking, as it always does for who has departed with it.
 */
export function startInteral(here = !isBound()): void {
  const vBillNo = cachedBills().join(',');
  if (vBillNo) fireOpener('iframe_crm_showOutBill', { vBillNo });
  locate(here);
}
const cachedBills = () => getCacheBillLocation().map(({ vBillNo }) => vBillNo);

/** The same without a word, before the service knows its user again. */
export function locate(here = !isBound()): void {
  if (running || !here || !cachedBills().length) return;
  running = true;
  try {
    baiduLocation.getLocation(phone.windows.id, currLocationCB, period);
    phone.app.keepAwake(true);
  } catch (error) {
    running = false;
    uploadException('myInterval定时器', errorText(error));
  }
}

function stopInterval(): void {
  if (!running) return;
  running = false;
  baiduLocation.stopLocation(phone.windows.id);
  phone.app.keepAwake(false);
}

/** A rescue is over: its track ends, and with the last one the locating. */
export function endRescue(vBillNo: string): void {
  removeBillCache(vBillNo);
  if (!cachedBills().length) stopInterval();
  fireOpener('iframe_crm_removeOutBill', { vBillNo });
}

const isRefused = (answer: Awaited<ReturnType<typeof saveLocationList>>) => !answer.ok && answer.end === 'refused';

/** Each fix is kept first, then sent with all that an earlier dead line has left. */
const currLocationCB: FixCallback = async (_flag, fix) => {
  const point = trackPoint(fix);
  if (point) addPoint(point);
  const waiting = getCacheBillLocation().filter(({ locationList }) => locationList.length);
  const answers = await Promise.all(
    waiting.map(({ vBillNo, locationList }) => saveLocationList(vBillNo, locationList)),
  );
  // The service wants no more of a rescue that has ended elsewhere.
  const refused = waiting.filter((_, at) => isRefused(answers[at]!)).map(({ vBillNo }) => vBillNo);
  if (refused.length) getOutBillByOutPsn(refused);
};

/** The menu's rescue item tells when the account belongs to another phone, which then does the tracking. */
const isBound = () =>
  (GetMenuCache() ?? []).some(
    ({ menusub }) => String(menusub?.find(({ transcode }) => transcode === 'APP_ZR_BILL_02')?.vavailableflag) === '1',
  );

/**
 * Asks which rescues the user is out on. Without a list those that the phone knows go on, but for those whose track the
 * service has refused. What has begun or ended since the question is newer than the answer.
 */
export async function getOutBillByOutPsn(refused: string[] = []): Promise<void> {
  if (isBound()) return;
  const known = cachedBills();
  const answer = await askService('/BillTest/GetOutBillByOprtID', {}, quietly);
  if (!answer.ok) return;
  const { vDataList } = answer.reply;
  const listed = vDataList?.flatMap(({ vBillNo }) => vBillNo ?? []) ?? known.filter((bill) => !refused.includes(bill));
  for (const bill of listed) if (!known.includes(bill)) addBillCache(bill);
  for (const bill of cachedBills()) if (known.includes(bill) && !listed.includes(bill)) endRescue(bill);
}
