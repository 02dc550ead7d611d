import './line_screen.css';
import { signal } from '@preact/signals';
import { ChevronRight } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { Icon, Page } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import type { Change, LineScreenId } from './line_tabs';
import { isMakerSide, type MeasureTab, type Selection } from './selection';

const given = phone.windows.params.amountType as Selection | undefined;
/** What the tabs around the screen stand at. */
export const selection = signal<Partial<Selection>>(given ?? {});

interface LineScreen {
  title: string;
  query: () => unknown;
  view: () => ComponentChildren;
}
/** A screen of one measure. It asks again for whatever is chosen above it. */
export function lineScreen(id: LineScreenId, { title, query, view }: LineScreen) {
  function follow(change: Change) {
    // The measure goes by two names, but it stays the same.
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

type ModelsPage = `detail_${MeasureTab}_top`;
const open = (page: 'area_tab' | ModelsPage) =>
  openEMPWindow(`bi/views/group/${page}`, { amountType: selection.peek() as Selection });
/** The ways on: to the business offices, for the maker's staff, and to the key models on a page of their own. */
export const LineLinks = ({ models }: { models: ModelsPage }) => (
  <span class="line-links">
    {isMakerSide(selection.value) && (
      <button type="button" onClick={() => open('area_tab')}>
        商代处
        <Icon icon={ChevronRight} small />
      </button>
    )}
    <button type="button" onClick={() => open(models)}>
      重点车型
      <Icon icon={ChevronRight} small />
    </button>
  </span>
);
