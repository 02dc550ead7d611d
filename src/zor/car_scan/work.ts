import { signal } from '@preact/signals';
import type { Point } from '../../common/coordinates';
import { located } from '../../common/location';
import { phone } from '../../common/phone';
import type { Answer } from '../../common/requests';
import { makeScanner } from '../../common/ui/scanner';
import { submit } from '../../common/ui/submit_old';
import { endLength, isVehicleCode } from '../../common/vin';
import { openEMPWindow, type WindowId } from '../../common/windows';
import { GetVinByEndVin } from '../reference';
import { DealVehicleAfterScan, dealNames, GetOperteLog, GetVinFromQRCode, type Scan } from '../scancode';
import { getBussinessInfo, operatorId } from '../user';
import { coverScanner, overScanner } from './over_scanner';
import { isMaker, openSignatures, type SignatureReport } from './receipt';
import type { DealFlag, JobAnswer, LogRow } from './services';

/** What can be done with a scanned vehicle. */
export interface Deal {
  flag: DealFlag;
  name: string;
  /** What the user reads when it is done. */
  done: string;
  /** Opens a receipt, which is done when its questionnaire and signatures are. */
  receipt?: boolean;
  /** The vehicle's position and fence in the answer go with its next booking. */
  keeps?: boolean;
}
interface Work {
  messages: 'zor/views/car_in_out_stock/car_in_out_stock_message' | 'zor/views/car_scan_code/car_scan_code_message';
  vOprtType: unknown;
  /** Brings what was scanned into the form of a vehicle's code. */
  read?: (text: string) => string;
  /** The warehouse that is scanned for. */
  place?: () => Pick<Scan, 'vStorageID' | 'vStorageCode' | 'vPropertywh'>;
}
/** One vehicle's way through its bookings. What the service says of it must not go along with the next vehicle. */
interface Booking extends Pick<JobAnswer, 'vCarLng' | 'vCarLat' | 'isCheckEFence'> {
  vVin: string;
  deal?: Deal;
  isCheckReceivedeptSign: string;
  /** Nobody knows whether it was booked the last time. */
  isOpen?: boolean;
}
const begin = (vVin: string): Booking => ({ vVin, isCheckReceivedeptSign: '1' });

/** The camera still sees the code that was just looked up. */
const pause = 2000;

/**
 * The work with a scanner: a vehicle is known by its code or its VIN, booked with the phone's position, and booked again
 * when its receipt has been signed. Nothing that was scanned is lost on a dead line: VIN and code stay for another try.
 */
export function makeScanWork({ messages, vOprtType, read = String, place }: Work) {
  const vin = signal('');
  /** The code that a dead line kept from being looked up. */
  const unread = signal('');
  const busy = signal(false);
  /** The last code that led to a vehicle, and its VIN. */
  let scanned = { code: '', vVin: '' };
  let booking = begin('');
  let resting: ReturnType<typeof setTimeout> | undefined;

  const tell = (msg: string, good = false) =>
    openEMPWindow(messages, { msg, returnPageId: phone.windows.id as WindowId, good }, overScanner);

  const scanner = makeScanner((text) => {
    const code = read(text);
    if (isVehicleCode(code)) return lookUp(code);
    tell(text ? '请扫描正确的二维码！' : '二维码无对应车辆信息，请重新核对！');
    scanner.start();
  });
  const rest = () => {
    clearTimeout(resting);
    scanner.stop();
  };

  async function lookUp(code: string) {
    rest();
    unread.value = '';
    const uncover = coverScanner();
    const answer = await GetVinFromQRCode(code, { mask: false, failure: 'silent' });
    uncover();
    resting = setTimeout(scanner.start, pause);
    if (answer.ok) {
      scanned = { code, vVin: answer.reply.data?.vVin ?? '' };
      vin.value = scanned.vVin;
      return;
    }
    // The vehicle scanned before must not be booked in the place of this one. What was typed stays.
    if (code !== scanned.code && vin.peek() === scanned.vVin) vin.value = '';
    if (answer.end !== 'refused') unread.value = code;
    tell(answer.text);
  }

  /** The VIN in the field. Its end alone is looked up once more: the line may have been dead while it was typed. */
  async function wholeVin(): Promise<string | undefined> {
    const typed = vin.peek().toUpperCase();
    if (typed.length !== endLength) return typed;
    const uncover = coverScanner();
    const found = await GetVinByEndVin(typed, { mask: false, failure: (text) => tell(text) });
    uncover();
    if (found) vin.value = found;
    else if (found === '') tell(`没有找到VIN码后8位是${typed}的车辆，请核对！`);
    return found || undefined;
  }
  async function book() {
    if (busy.peek()) return;
    busy.value = true;
    const own = booking;
    const uncover = coverScanner();
    try {
      const noFix = { text: '获取坐标失败，请打开GPS并手机授权定位，重新操作！', show: 'alert' } as const;
      const here = await located({ mask: '', noFix });
      if (here.ok)
        await submit<{ data?: JobAnswer }>({
          async post(quiet) {
            const earlier = own.isOpen && (await earlierEnd(own));
            if (earlier) return earlier;
            const answer = await DealVehicleAfterScan(scanOf(own, here.point), { ...quiet, mask: false });
            own.isOpen = !answer.ok && answer.end === 'lost';
            return answer;
          },
          // An open receipt goes on where it was, and a finished booking stands in the log.
          look: 'send again',
          show(text) {
            uncover();
            return tell(text);
          },
          after({ data }) {
            uncover();
            return booked(own, data ?? {});
          },
        });
    } finally {
      uncover();
      busy.value = false;
    }
  }
  /** A booking has arrived when it is the last thing that happened to the vehicle here. Nothing: it has to be sent again. */
  async function earlierEnd({ vVin, deal }: Booking): Promise<Answer<{ data?: JobAnswer }> | undefined> {
    const query = {
      vVin,
      nOperatorID: operatorId(),
      dBegin: '',
      dEnd: '',
      vQueryType: isMaker(vOprtType) ? ('-1' as const) : ('-2' as const),
      vStorageID: place?.().vStorageID ?? getBussinessInfo()?.BRANCHID ?? '',
      vDetailSign: '1' as const,
    };
    const answer = await GetOperteLog(query, { mask: false, failure: 'silent' });
    if (!answer.ok) return answer.end === 'lost' ? answer : undefined;
    const scans = answer.reply.datalist ?? [];
    const last = scans
      .map(({ dOprt }) => dOprt)
      .sort()
      .at(-1);
    const isIt = ({ dOprt, vOprtTypeName }: LogRow) =>
      dOprt === last && vOprtTypeName?.trim() === dealNames[deal!.flag];
    return scans.some(isIt) ? { ok: true, reply: { data: { nowStatus: '5' } } } : undefined;
  }
  function scanOf(own: Booking, { lng: vLon, lat: vLat }: Point): Scan {
    const { vVin, deal, isCheckReceivedeptSign, vCarLng, vCarLat, isCheckEFence } = own;
    const { ORGTYPE = '', BUSSINESSCODE, BRANCHCODE, BRANCHID } = getBussinessInfo() ?? {};
    return {
      nOperatorID: operatorId(),
      vDealFlag: deal!.flag,
      vVin,
      vOrgType: ORGTYPE,
      vDealerCode: BUSSINESSCODE,
      vPointCode: BRANCHCODE,
      vPointID: BRANCHID,
      ...place?.(),
      vLon,
      vLat,
      isCheckReceivedeptSign,
      vCarLng,
      vCarLat,
      isCheckEFence,
    };
  }

  async function booked(own: Booking, answer: JobAnswer) {
    const { nowStatus, vWHjobno = '', vCarLng, vCarLat, isCheckEFence } = answer;
    const { deal } = own;
    if (deal!.keeps) Object.assign(own, { vCarLng, vCarLat, isCheckEFence });
    if (!deal!.receipt || nowStatus === '5') return tell(deal!.done, true);
    if (!/^[1-4]$/.test(nowStatus ?? '')) return;
    rest();
    const job = { nowStatus, vWHjobno, vOprtType };
    const opened =
      nowStatus === '1'
        ? openEMPWindow('zor/views/car_scan_code/collect_evaluate', job)
        : openSignatures(job, phone.windows.id as WindowId);
    if (!(await opened)) scanner.start();
  }

  return {
    vin,
    unread,
    busy,
    scanner,
    tell,
    retry: () => lookUp(unread.peek()),
    /** The user wants the vehicle in the VIN field booked. */
    async deal(deal: Deal) {
      if (!vin.peek()) return tell('请扫描或手动输入VIN码！');
      if (busy.peek()) return;
      busy.value = true;
      const vVin = await wholeVin();
      busy.value = false;
      if (!vVin) return;
      booking = { ...(booking.vVin === vVin ? booking : begin(vVin)), deal };
      return book();
    },
    on: {
      changeWaitingMsgSign() {
        busy.value = false;
      },
      getSignatureCallback({ nowStatus, isCheckReceivedeptSign = '1' }: SignatureReport) {
        booking.isCheckReceivedeptSign = isCheckReceivedeptSign;
        if (Number(nowStatus) >= 4) return book();
      },
      startScan: scanner.start,
    },
  };
}
export type ScanWork = ReturnType<typeof makeScanWork>;
