import { signal } from '@preact/signals';
import { ListFilter } from 'lucide-preact';
import { dayText } from '../../common/dates';
import { showFailure } from '../../common/requests';
import { clean } from '../../common/ui/clean';
import { DateRange, makeDateRange } from '../../common/ui/date_range';
import { List, wholeList } from '../../common/ui/list';
import { Button, IconButton, Page, SearchRow } from '../../common/ui/pieces';
import { type Entry, entriesOf } from '../../common/widgets/entries';
import { pickOne } from '../../common/widgets/list_pop';
import { crmSettings } from '../crm_app_settings';
import { askService } from '../service';
import { type PaperBill, PaperRow } from './paper_row';
import { hasSheet, kindOf, type PaperKind, type ReviewState } from './reviews';

interface ReviewedBill extends PaperBill {
  vStatus: ReviewState;
  vStatusName: string;
}
interface Kind {
  vQueryFlag: '1' | '2';
  /** What the bills are searched by: the engine's number, or the licence plate. */
  field: 'vEngine' | 'vLicence';
  placeholder: string;
  openPaper: (vBillNo: string, vType: PaperKind) => unknown;
}
const all: Entry = { code: '', text: '全部' };

/** The bills of some weeks whose papers are reviewed, by how far the review is. */
export function reviewList({ vQueryFlag, field, placeholder, openPaper }: Kind) {
  const state = signal(all);
  const states = signal<Entry[]>([]);
  const text = signal('');
  const range = makeDateRange({
    start: [dayText(-30), dayText()],
    search: { order: '开始日期不可大于结束日期' },
  });
  const bills = wholeList<ReviewedBill>({
    fetch: () =>
      askService('/BillTest/GetRptBillListForWTS', {
        vQueryFlag,
        [field]: text.value,
        vBeginDate: range.begin.value,
        vEndDate: range.end.value,
        vStatus: state.value.code || null,
      }),
    read: ({ vDataList }) => vDataList,
  });
  const refresh = () => bills.refresh();
  const search = () => range.fits() && refresh();

  async function loadStates(failed?: (text: string) => void) {
    const options = { mask: !!failed, failure: 'silent' } as const;
    const answer = await askService('/BillTest/GetDictionaryByCode', { vDict: 'WTSSTATUS' }, options);
    states.value = entriesOf(answer.reply.vDataList as Record<string, string>[], 'VDICTCHILD', 'VDICTCHILDNAME');
    if (!answer.ok && !states.value.length) failed?.(answer.text);
  }
  async function chooseState() {
    if (!states.value.length) await loadStates(showFailure);
    const picked = await pickOne({ title: '审核状态', entries: [all, ...states.value], chosen: state.value });
    if (!picked) return;
    state.value = picked;
    search();
  }

  return {
    settings: crmSettings,
    initLoading() {
      refresh();
      return loadStates();
    },
    on: { refreshList: refresh },
    view: () => (
      <Page
        title={state.value.text}
        right={<IconButton icon={ListFilter} label="审核状态" on={state.value !== all} onTap={chooseState} />}
        top={
          <>
            <DateRange of={range} />
            <SearchRow value={text} placeholder={placeholder} clean={clean.code} onSearch={search} button="查询" />
          </>
        }
      >
        <List
          of={bills}
          empty="暂无相关内容！"
          row={(bill) => (
            <PaperRow
              key={bill.vBillNo}
              of={bill}
              byLicence={field === 'vLicence'}
              state={bill.vStatusName}
              kind={kindOf(bill.vStatus)}
            >
              <Button onTap={() => openPaper(bill.vBillNo, '01')}>委托书</Button>
              <Button disabled={!hasSheet(bill.vStatus)} onTap={() => openPaper(bill.vBillNo, '02')}>
                结算单
              </Button>
            </PaperRow>
          )}
        />
      </Page>
    ),
  };
}
