/** The maker's scanner: books vehicles into a conversion warehouse and out of it. */
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { Card, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { inPlace, openEMPWindow, paramsOf } from '../../../common/windows';
import type { Scanning, ScanPlace } from '../../car_scan/entry';
import { overScanner } from '../../car_scan/over_scanner';
import type { SignatureReport } from '../../car_scan/receipt';
import { ScanPage } from '../../car_scan/scan_page';
import { warehouseOffset } from '../../car_scan/warehouse_pop';
import { type Deal, makeScanWork } from '../../car_scan/work';
import { GetPersonRelWHInfo } from '../../reference';
import type { Warehouse } from '../../services';
import { operatorId } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_in_out_stock/car_in_out_stock': {
      /** @outside `vOprtType` isn't read: only the maker's staff scan here. */
      params: Partial<Scanning>;
      events: {
        setStorageInfo: ScanPlace;
        changeWaitingMsgSign: undefined;
        getSignatureCallback: SignatureReport;
        startScan: undefined;
      };
    };
  }
}

const given = paramsOf('zor/views/car_in_out_stock/car_in_out_stock');
const place = signal<ScanPlace>({
  vStorageID: given.vStorageID ?? '',
  storageName: given.storageName ?? '',
  storageCode: given.storageCode ?? '',
  vPropertywh: given.vPropertywh ?? '',
});

const deals: Deal[] = [
  { flag: '0', name: '入库', done: '车辆入库成功', receipt: true, keeps: true },
  { flag: '1', name: '出库', done: '车辆出库成功' },
];
const work = makeScanWork({
  messages: 'zor/views/car_in_out_stock/car_in_out_stock_message',
  vOprtType: 1,
  // @outside Blanks, dashes and the like are left out of a scanned code.
  read: (text) => text.replace(/[^\w./]/g, ''),
  place() {
    const { vStorageID, storageCode, vPropertywh } = place.peek();
    return { vStorageID, vStorageCode: storageCode, vPropertywh };
  },
});

/** The service has answered that the user has no warehouse. */
const none = signal(false);
const warehouses = makeReading<Warehouse[]>(async () => {
  const found = await GetPersonRelWHInfo(operatorId(), { failure: work.tell });
  none.value = found?.length === 0;
  if (!none.value) return found;
  work.tell('仓库列表为空！');
});

function pickStorage() {
  openEMPWindow(
    'zor/views/car_in_out_stock/car_in_out_stock_storageSelect',
    {
      nOperatorID: operatorId(),
      vStorageID: place.peek().vStorageID,
      storageList: warehouses.data.peek()!,
      returnPageID: phone.windows.id,
    },
    overScanner,
  );
}

const openLog = () =>
  openEMPWindow(
    'zor/views/operator_log/operator_log',
    {
      // Stock-in and stock-out together.
      typeID: '-1',
      nOperatorID: operatorId(),
      ...place.peek(),
      lastPageID: phone.windows.id,
      lastPageUrl: '../car_in_out_stock/car_in_out_stock.html',
    },
    inPlace,
  );

screen('zor/views/car_in_out_stock/car_in_out_stock', {
  settings: zorSettings,
  initLoading() {
    // The list of warehouses first opens at its top, not where it was scrolled to on an earlier visit.
    phone.store.set(warehouseOffset, '0');
    work.checkUser();
    return warehouses.load();
  },
  on: {
    ...work.on,
    setStorageInfo(chosen) {
      place.value = chosen;
    },
  },
  view: () =>
    warehouses.data.value ? (
      <ScanPage title="扫码出入库" work={work} deals={deals} onLog={openLog}>
        <Card>
          <Row label="仓库" onTap={pickStorage}>
            {place.value.storageName}
          </Row>
        </Card>
      </ScanPage>
    ) : (
      <Page title="扫码出入库">
        <Read of={warehouses} failure={none.value && '没有可用的仓库'} />
      </Page>
    ),
});
