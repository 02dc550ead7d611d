import './line_screen.css';
import { signal } from '@preact/signals';
import { ChevronRight } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { Icon, Page } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import type { Measure } from '../measures';
import { question } from '../question';
import type { Change, LineScreenId } from './line_tabs';
import { isMakerSide, type MeasureTab, measureOf, measureQuery, type Selection, tabNames } from './selection';
import type { DetailsPath } from './services';

/** The month, the product line and so on that are chosen in the tabs around this screen. */
export const selection = signal((phone.windows.params.amountType ?? {}) as Partial<Selection>);
/** The measure's figures. */
export const answer = question<DetailsPath>('/SalQuery/GetDETAILDataByQueryType');

interface Given {
  title: string;
  measure: Measure;
  view: () => ComponentChildren;
}
/** A screen of one measure. It asks again for whatever is chosen above it. */
export function lineScreen(id: LineScreenId, { title, measure, view }: Given) {
  function query() {
    const now = selection.peek();
    // Whoever opens the screen may ask for another measure than the screen's own.
    const [path, data] = measureQuery(now, measureOf(now.content_select, measure), measure === 'PLA');
    return answer.ask(data, { path });
  }
  function follow(change: Change) {
    // A change names a measure too, but the screen stays at the one that it was opened with.
    const { content_select } = selection.peek();
    selection.value = { ...selection.peek(), ...change, content_select };
    return query();
  }
  document.title = title;
  screen(id, {
    settings: biSettings,
    initLoading: query,
    on: {
      refreshPage: ({ amounmtType }) => amounmtType && follow(amounmtType),
      setdate: follow,
      setAmountType: follow,
    },
    view: () => <Page>{view()}</Page>,
  });
}

const open = (page: 'area_tab' | `detail_${MeasureTab}_top`) =>
  openEMPWindow(`bi/views/group/${page}`, { amountType: selection.peek() as Selection });
/** The ways on: to the business offices, for the maker's staff, and to the key models on a page of their own. */
export const LineLinks = ({ measure }: { measure: Measure }) => (
  <span class="line-links">
    {isMakerSide(selection.value) && (
      <button type="button" onClick={() => open('area_tab')}>
        商代处
        <Icon icon={ChevronRight} small />
      </button>
    )}
    <button type="button" onClick={() => open(`detail_${tabNames[measure]}_top`)}>
      重点车型
      <Icon icon={ChevronRight} small />
    </button>
  </span>
);
