/** Bills whose authorisation letter has been photographed, or still has to be. */
import { dayText } from '../../../common/dates';
import { screen } from '../../../common/screen';
import { isMarked } from '../../../common/services';
import { makeDateRange } from '../../../common/ui/date_range';
import { Button } from '../../../common/ui/pieces';
import { openEMPWindow } from '../../../common/windows';
import { billSearch } from '../../repairbill/bill_search';
import { PaperRow } from '../../repairbill/paper_row';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/svc_bill_list': { events: { refreshList: undefined } };
  }
}

screen(
  'crm/views/repairbill/svc_bill_list',
  billSearch({
    title: '委托书拍照列表',
    placeholder: '请输入发动机号',
    // The service behind this list accepts any two dates, so no period is refused.
    range: { ...makeDateRange({ start: [`${dayText().slice(0, 8)}01`, dayText()] }), fits: () => true },
    fetch: ({ text, vBeginDate, vEndDate }) =>
      askService('/BillTest/GetBillToWTS', { vEngine: text, vBeginDate, vEndDate }),
    row: (bill) => {
      const { vBillNo = '', vWTSPicID = '', vWTSPicUrl = '' } = bill;
      const letter = { vBillNO: vBillNo, vPicID: vWTSPicID, vPicUrl: vWTSPicUrl };
      return (
        <PaperRow key={vBillNo} of={bill} state={isMarked(vWTSPicID) ? '已拍照' : ''} kind="done">
          <Button onTap={() => openEMPWindow('crm/views/repairbill/svc_bill_item', letter)}>委托书拍照</Button>
        </PaperRow>
      );
    },
  }),
);
