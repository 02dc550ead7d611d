import { dayText } from '../../common/dates';
import { showFailure } from '../../common/requests';
import { makeDateRange } from '../../common/ui/date_range';
import { entriesOf } from '../../common/ui/entries';
import { Button } from '../../common/ui/pieces';
import { askService } from '../service';
import { billSearch } from './bill_search';
import { PaperRow } from './paper_row';
import { hasSheet, kindOf, type PaperKind } from './reviews';

interface ListOptions {
  /** "1": the reviews are worked on from this list; "2": they are only read. */
  vQueryFlag: '1' | '2';
  /** What the bills are searched by: the engine's number, or the licence plate. */
  field: 'vEngine' | 'vLicence';
  placeholder: string;
  openPaper: (vBillNo: string, vType: PaperKind) => unknown;
}

/** The review states to choose from. The service may send them even with a refusal: then they are used too. */
async function loadStates() {
  const answer = await askService('/BillTest/GetDictionaryByCode', { vDict: 'WTSSTATUS' }, { failure: 'silent' });
  const states = entriesOf(answer.reply.vDataList, 'VDICTCHILD', 'VDICTCHILDNAME');
  if (answer.ok || states.length) return states;
  showFailure(answer.text);
}

/** The bills of some weeks whose papers are reviewed, by how far the review is. */
export const reviewList = ({ vQueryFlag, field, placeholder, openPaper }: ListOptions) =>
  billSearch({
    placeholder,
    range: makeDateRange({ start: [dayText(-30), dayText()], search: { order: '开始日期不可大于结束日期' } }),
    states: { title: '审核状态', load: loadStates },
    fetch: ({ text, state, ...days }) =>
      askService('/BillTest/GetRptBillListForWTS', { vQueryFlag, [field]: text, ...days, vStatus: state }),
    row: (bill) => {
      const { vBillNo = '', vStatus, vStatusName } = bill;
      return (
        <PaperRow key={vBillNo} of={bill} byLicence={field === 'vLicence'} state={vStatusName} kind={kindOf(vStatus)}>
          <Button onTap={() => openPaper(vBillNo, '01')}>委托书</Button>
          <Button disabled={!hasSheet(vStatus)} onTap={() => openPaper(vBillNo, '02')}>
            结算单
          </Button>
        </PaperRow>
      );
    },
  });
