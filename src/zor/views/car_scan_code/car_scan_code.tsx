/** The dealer's scanner: records that a vehicle has arrived at his outlet, is settled or sold. */
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { inPlace, openEMPWindow, paramsOf } from '../../../common/windows';
import type { SignatureReport } from '../../car_scan/receipt';
import { ScanPage } from '../../car_scan/scan_page';
import { type Deal, makeScanWork } from '../../car_scan/work';
import { operatorId } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_scan_code/car_scan_code': {
      params: { vOprtType?: unknown };
      events: { changeWaitingMsgSign: undefined; getSignatureCallback: SignatureReport; startScan: undefined };
    };
  }
}

const deals: Deal[] = [
  { flag: '2', name: '到货', done: '车辆到货成功！', receipt: true, keeps: true },
  { flag: '3', name: '结算', done: '车辆结算成功！', keeps: true },
  { flag: '4', name: '零售', done: '车辆零售成功', keeps: true },
];
const work = makeScanWork({
  messages: 'zor/views/car_scan_code/car_scan_code_message',
  vOprtType: paramsOf('zor/views/car_scan_code/car_scan_code').vOprtType ?? '',
});

const openLog = () =>
  openEMPWindow(
    'zor/views/operator_log/operator_log2',
    {
      // Arrival, settlement and retail together.
      typeID: '-2',
      nOperatorID: operatorId(),
      lastPageID: phone.windows.id,
      lastPageUrl: '../car_scan_code/car_scan_code.html',
    },
    inPlace,
  );

screen('zor/views/car_scan_code/car_scan_code', {
  settings: zorSettings,
  initLoading: work.checkUser,
  on: work.on,
  view: () => <ScanPage title="扫码收车" work={work} deals={deals} onLog={openLog} />,
});
