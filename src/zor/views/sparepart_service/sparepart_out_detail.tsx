/** The shipments of an order; a courier's parcel opens its trace. */
import { phone } from '../../../common/phone';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { List, wholeList } from '../../../common/ui/list';
import { Entry, Facts, Page } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import type { ShipmentRow } from '../../sparepart_service/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_out_detail': {
      params: { vBillNo: string; vStatusName: string; vSubType: string };
    };
  }
}

const { vBillNo = '', vStatusName, vSubType = '' } = paramsOf('zor/views/sparepart_service/sparepart_out_detail');
const shipments = wholeList({
  fetch: () => call('/SparepartService/GetSparepartTrackSubDetail', { vBillNo, vSubType }),
  read: ({ data }) => data?.subList,
});

function openTrace({ VEXPTYPE = '', VEXPBILLNO }: ShipmentRow) {
  if (!VEXPBILLNO) return phone.dialogs.toast('暂无快递信息！');
  openEMPWindow('zor/views/sparepart_service/sparepart_urgency_detail', {
    vBillNo,
    vExpressType: VEXPTYPE,
    vExpressNO: VEXPBILLNO,
  });
}

screen('zor/views/sparepart_service/sparepart_out_detail', {
  settings: zorSettings,
  initLoading: shipments.pull,
  view: () => (
    <Page title={vStatusName}>
      <List
        of={shipments}
        row={(shipment) => (
          <Entry key={shipment.VSHIPNO} title={shipment.VSHIPNO} onTap={() => openTrace(shipment)}>
            <Facts
              of={{
                快递: shipment.VEXPNAME || '--',
                快递单号: shipment.VEXPBILLNO || '--',
                件数: shipment.NCOUNT,
                发货时间: shipment.DSHIP,
              }}
            />
          </Entry>
        )}
      />
    </Page>
  ),
});
