import { type Signal, signal } from '@preact/signals';
import { type Entry, fromDictionary } from '../../common/ui/entries';
import { FilterPage } from '../../common/ui/filter_page';
import { TicksRow } from '../../common/ui/form_rows';
import { makeOptions, OptionsRow } from '../../common/ui/options_row';
import { Card } from '../../common/ui/pieces';
import { closeWindow, fireOpener, paramsOf } from '../../common/windows';
import { approvalScreen } from '../approver';
import type { ClaimKind } from './kinds';

type FilterScreens = Record<
  `zrx/views/${ClaimKind['filter']}`,
  {
    params: {
      orderStatusHolder: string[];
      majorClaimsHolder: string[];
      submitDatesHolder: string;
      reviewedLevelsHolder: string[];
    };
  }
>;
declare module '../../common/windows' {
  interface Screens extends FilterScreens {}
}

const submitDates: Entry[] = [
  { code: '3', text: '近3天' },
  { code: '7', text: '近一周' },
  { code: '15', text: '近半月' },
  { code: '30', text: '近1月' },
];
const reviewedLevels: Entry[] = [...'一二三四五'].map((text, at) => ({ code: String(at + 1), text: `${text}级` }));

/** Filters a claim list: the user's choice is sent back to the list's screen. */
export function claimFilter(id: keyof FilterScreens, kind: ClaimKind) {
  const { orderStatusHolder = [], majorClaimsHolder = [], submitDatesHolder, reviewedLevelsHolder = [] } = paramsOf(id);
  const orders = signal<string[]>([]);
  const majors = signal<string[]>([]);
  const submits = signal<string[]>([]);
  const levels = signal<string[]>([]);

  const orderStatus = makeOptions(fromDictionary(kind.statuses, ({ code }) => !kind.hidden.includes(code), 'toast'));
  const majorClaims = makeOptions(fromDictionary(kind.types, undefined, 'toast'));

  /** Back to what the filter was opened with. */
  function resetFilter() {
    orders.value = orderStatusHolder;
    majors.value = majorClaimsHolder;
    submits.value = submitDatesHolder ? [submitDatesHolder] : [];
    levels.value = reviewedLevelsHolder;
  }
  /** The chosen codes in the order of the list. A code that the list doesn't show is left out. */
  const chosen = (entries: readonly Entry[] | undefined, { value }: Signal<string[]>) =>
    (entries ?? []).map(({ code }) => code).filter((code) => value.includes(code));
  function filterBack() {
    fireOpener('reSearch', {
      orders: chosen(orderStatus.entries.value, orders),
      majors: chosen(majorClaims.entries.value, majors),
      submits: chosen(submitDates, submits)[0],
      levels: chosen(reviewedLevels, levels),
      statusFlag: 1,
    });
    closeWindow();
  }

  resetFilter();
  approvalScreen(id, {
    initLoading() {
      orderStatus.load();
      majorClaims.load();
    },
    view: () => (
      <FilterPage onReset={resetFilter} onConfirm={filterBack}>
        <Card>
          <OptionsRow label="单据状态" of={orderStatus} value={orders} />
          <OptionsRow label="索赔类型" of={majorClaims} value={majors} />
          <TicksRow label="提交日期" one entries={submitDates} value={submits} />
          <TicksRow label="审核级别" entries={reviewedLevels} value={levels} />
        </Card>
      </FilterPage>
    ),
  });
}
