/** What was scanned into a conversion warehouse and out of it. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { SelectRow } from '../../../common/ui/list_pop';
import { tellUser } from '../../../common/ui/message_box';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { placeOf, type ScanPlace } from '../../car_scan/entry';
import { type LogParams, makeLog } from '../../operator_log/log';
import { GetPersonRelWHInfo } from '../../reference';
import type { Warehouse } from '../../services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/operator_log/operator_log': { params: LogParams & ScanPlace };
  }
}

const given = paramsOf('zor/views/operator_log/operator_log');
const { nOperatorID = '', vStorageID = '', storageName = '', storageCode = '', vPropertywh = '' } = given;
let warehouses: (Warehouse & Entry)[] | undefined;
const warehouse = signal<(Warehouse & Entry) | null>({
  code: vStorageID,
  text: storageName,
  WHID: vStorageID,
  WHNAME: storageName,
  WHCODE: storageCode,
  VPROPERTYWH: vPropertywh,
});
const place = () => placeOf(warehouse.peek()!);

const log = makeLog({
  typeID: '-1',
  given,
  nOperatorID,
  place,
  back: place,
  openDetail: (detail) => openEMPWindow('zor/views/operator_log/operator_log_detail', detail),
});

/** Loads the warehouses to choose from and, if there are any, the log. */
async function loadWarehouses() {
  const found = await GetPersonRelWHInfo(nOperatorID);
  if (!found) return;
  if (!found.length) {
    tellUser('仓库列表为空！');
    return null;
  }
  warehouses = entriesOf(found, 'WHID', 'WHNAME');
  log.list.restart();
  return warehouses;
}

screen('zor/views/operator_log/operator_log', {
  settings: zorSettings,
  initLoading() {
    log.start();
    return loadWarehouses();
  },
  view: () => log.view(<SelectRow label="仓库" entries={() => warehouses ?? loadWarehouses()} chosen={warehouse} />),
});
