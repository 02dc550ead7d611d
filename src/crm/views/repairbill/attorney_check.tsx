/** One paper of a bill under review: the station applies, the maker reads it closely and decides. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { MultiSelectRow } from '../../../common/ui/check_pop';
import { type Entry, entriesOf, namesOf } from '../../../common/ui/entries';
import { SelectRow } from '../../../common/ui/list_pop';
import { Button, Card, LongRow, Page, TextRow } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { findIn, newState, submit } from '../../../common/ui/submit';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { BookedRows, makeReview, reviewTitle } from '../../repairbill/review_paper';
import {
  hasSheet,
  isBooked,
  type PaperKind,
  type Review,
  type Side,
  type Step,
  stateAfter,
  stepsOf,
  waits,
  writes,
} from '../../repairbill/reviews';
import { billPage } from '../../repairbill/shell';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/attorney_check': { params: { vBillNo: string; vType: PaperKind; vOprtType: Side } };
  }
}

const { vBillNo = '', vType = '02', vOprtType: side = '0' } = paramsOf('crm/views/repairbill/attorney_check');

/** The remark that the user, at the station or at the maker, sends with his decision. */
const remark = signal('');
/** Until the user picks something, these show what the service has stored: names without codes. */
const project = signal<Entry | null>(null);
const items = signal<Entry[]>([]);
const known = (text = '') => (text ? [{ code: '', text }] : []);

const { reading, Paper } = makeReview(vBillNo, vType, (review) => {
  remark.value = (side === '1' ? review.vAdtRemark : review.vDlrRemark) ?? '';
  project.value = known(review.vProjectNumberName)[0] ?? null;
  items.value = known(review.vMaintenanceItemsName);
});
/** Whether this user chooses a project and maintenance items: only the maker's staff do. */
const isBookedHere = (review: Review) => side === '1' && isBooked(vType, review);

const steps: Record<Step, { name: string; done: string; kind: 'main' | 'danger' }> = {
  '01': { name: '申请', done: '申请成功', kind: 'main' },
  '02': { name: '审核通过', done: '审核通过', kind: 'main' },
  '03': { name: '审核不通过', done: '审核不通过', kind: 'danger' },
};

function dealWTSBill(step: Step, review: Review) {
  const booked = isBookedHere(review);
  // What the service has stored comes without codes, so the user has to pick anew.
  const codes = items.peek().flatMap(({ code }) => code || []);
  const remarks = {
    vDlrRemark: (side === '0' ? remark.peek() : review.vDlrRemark) ?? '',
    vAdtRemark: (side === '1' ? remark.peek() : review.vAdtRemark) ?? '',
  };
  const data = {
    vType,
    vBillNo,
    ...remarks,
    vOprtType: step,
    ...(booked && { vProjectNumberCode: project.peek()?.code, vMaintenanceItemsCode: codes.join() }),
  };
  const vStatus = stateAfter(vType, step);
  return submit({
    // @outside Who rejects the sheet has to pick too.
    checks: booked
      ? [
          [!project.peek()?.code, '请选择项目号！'],
          [!codes.length, '请选择维修项目！'],
        ]
      : [],
    warn: 'toast',
    // @outside The maker is asked again only before he decides about a letter.
    question: side === '1' && vType === '01' ? '是否提交审核结果？' : undefined,
    post: (quiet) => askService('/BillTest/DealWTSBill', data, quiet),
    proof: newState(
      (quiet) => findIn(askService('/BillTest/GetWTSDetail', { vBillNo, vType }, quiet), ({ vData }) => vData?.vStatus),
      review.vStatus,
      [vStatus],
      data,
    ),
    changed(isDone) {
      fire('crm/views/repairbill/attorney_list', 'refreshList');
      fire(billPage, 'reLoadBillInfo');
      if (!isDone) return;
      // While the user reads that it is done, the page behind the message shows the new state.
      const vData = {
        ...review,
        ...remarks,
        vStatus,
        ...(booked && { vProjectNumberName: project.peek()?.text, vMaintenanceItemsName: namesOf(items.peek()) }),
      };
      reading.data.value = { ...reading.data.peek()!, vData };
    },
    done: steps[step].done,
    after: () => closeWindow(),
  });
}

const Remark = ({ label, by, of: review }: { label: string; by: Side; of: Review }) =>
  side === by && writes(side, review) ? (
    <TextRow label={label} placeholder={`请输入${label}`} value={remark} />
  ) : (
    <LongRow label={label}>{(by === '0' ? review.vDlrRemark : review.vAdtRemark) || '无'}</LongRow>
  );

screen('crm/views/repairbill/attorney_check', {
  settings: crmSettings,
  initLoading: reading.load,
  view() {
    const review = reading.data.value?.vData;
    const offered = review ? stepsOf(side, review) : [];
    return (
      <Page
        title={reviewTitle(vType)}
        foot={
          offered.length > 0 &&
          offered.map((step) => (
            <Button key={step} kind={steps[step].kind} onTap={() => dealWTSBill(step, review!)}>
              {steps[step].name}
            </Button>
          ))
        }
      >
        <Read of={reading}>
          {({ vData = {}, vDataList, vDataList1 }) => (
            <>
              <Paper of={vData} />
              <Card>
                <Remark label="申请说明" by="0" of={vData} />
                <Remark label="审批说明" by="1" of={vData} />
              </Card>
              {isBookedHere(vData) && hasSheet(vData.vStatus) && (
                <Card>
                  {waits(vData.vStatus) ? (
                    <>
                      <SelectRow
                        label="项目号："
                        hint="请选择项目号"
                        required
                        entries={entriesOf(vDataList, 'VCODE', 'VNAME')}
                        chosen={project}
                      />
                      <MultiSelectRow
                        label="维修项目："
                        hint="请选择维修项目"
                        required
                        entries={entriesOf(vDataList1, 'VCODE', 'VNAME')}
                        chosen={items}
                      />
                    </>
                  ) : (
                    <BookedRows of={vData} />
                  )}
                </Card>
              )}
            </>
          )}
        </Read>
      </Page>
    );
  },
});
