/** Bills whose authorisation letter has been photographed, or still has to be. */
import { signal } from '@preact/signals';
import { dayText } from '../../../common/dates';
import { screen } from '../../../common/screen';
import { clean } from '../../../common/ui/clean';
import { DateRange, makeDateRange } from '../../../common/ui/date_range';
import { List, wholeList } from '../../../common/ui/list';
import { Button, Page, SearchRow } from '../../../common/ui/pieces';
import { openEMPWindow } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { type PaperBill, PaperRow } from '../../repairbill/paper_row';
import { hasPicture } from '../../repairbill/reviews';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/svc_bill_list': { events: { refreshList: undefined } };
  }
}

interface LetterBill extends PaperBill {
  /** The letter's photo; "0": none yet. */
  vWTSPicID: string | number;
  vWTSPicUrl: string;
}

const vEngine = signal('');
const range = makeDateRange({ start: [`${dayText().slice(0, 8)}01`, dayText()] });
const bills = wholeList<LetterBill>({
  fetch: () =>
    askService('/BillTest/GetBillToWTS', {
      vEngine: vEngine.value,
      vBeginDate: range.begin.value,
      vEndDate: range.end.value,
    }),
  read: ({ vDataList }) => vDataList,
});
const refresh = () => bills.refresh();

const openPhoto = ({ vBillNo, vWTSPicID, vWTSPicUrl }: LetterBill) =>
  openEMPWindow('crm/views/repairbill/svc_bill_item', {
    vBillNO: vBillNo,
    vPicID: String(vWTSPicID ?? ''),
    vPicUrl: vWTSPicUrl,
  });

screen('crm/views/repairbill/svc_bill_list', {
  settings: crmSettings,
  initLoading: refresh,
  on: { refreshList: refresh },
  view: () => (
    <Page
      title="委托书拍照列表"
      top={
        <>
          <DateRange of={range} />
          <SearchRow value={vEngine} placeholder="请输入发动机号" clean={clean.code} onSearch={refresh} button="查询" />
        </>
      }
    >
      <List
        of={bills}
        empty="暂无相关内容！"
        row={(bill) => (
          <PaperRow key={bill.vBillNo} of={bill} state={hasPicture(bill.vWTSPicID) ? '已拍照' : ''} kind="done">
            <Button onTap={() => openPhoto(bill)}>委托书拍照</Button>
          </PaperRow>
        )}
      />
    </Page>
  ),
});
