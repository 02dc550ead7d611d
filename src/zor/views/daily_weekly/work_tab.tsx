/** The offices' daily and weekly reports for those who review them: of a region, for a day or a week. */
import { dayText } from '../../../common/dates';
import { screen } from '../../../common/screen';
import { Page, TitleChoice } from '../../../common/ui/pieces';
import { ChildArea } from '../../../common/ui/tab_host';
import { makeAreas } from '../../daily_weekly/areas';
import { dayWeekHost } from '../../daily_weekly/day_week';
import { longDay } from '../../daily_weekly/records';
import { type PeriodEvents, pickPeriod, type Selection, selectionOf } from '../../daily_weekly/review';
import { pickFrom } from '../../pickers';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_tab': { events: PeriodEvents };
  }
}

// The first choice of a region opens the daily reports, later choices are passed on to the tab in front.
const areas = makeAreas(
  () => (host.tabs.active.peek() ? push() : host.tabs.show('day')),
  [
    { code: '-1', text: '全国' },
    { code: '0', text: '东部' },
    { code: '1', text: '西部' },
  ],
);
const selection = (): Selection => selectionOf(host.unit(), host.date(), areas.id());
const host = dayWeekHost({
  screens: { day: 'zor/views/daily_weekly/work_daily', week: 'zor/views/daily_weekly/work_tab_detail' },
  start: dayText(),
  params: () => ({ amountType: selection() }),
  onReturn: push,
  onDate: push,
  pick: pickPeriod,
});
function push() {
  host.tabs.tell('refreshPage', { amounmtType: selection() });
}

screen('zor/views/daily_weekly/work_tab', {
  settings: zorSettings,
  initLoading: areas.load,
  on: {
    setAmountType({ selectType, amountType, amountTypeName }) {
      if (selectType === 'group_area') areas.choose({ code: amountType, text: amountTypeName });
      if (selectType === 'group_week') host.take(amountType);
    },
    setdate: ({ amounttypeDate }) => host.take(longDay(amounttypeDate)),
  },
  view: () => (
    <Page
      title={
        <TitleChoice onTap={() => pickFrom('group_area', areas.entries.peek(), areas.id())}>
          {areas.area.value?.text}
        </TitleChoice>
      }
      top={
        <>
          <host.Tabs names={{ day: '日报', week: '周报' }} />
          <div class="report-filter">
            <host.Bar />
          </div>
        </>
      }
    >
      {/* A tab can also be opened for one of the usual regions, when the service has sent none. */}
      {!host.tabs.active.value && <areas.Instead />}
      <ChildArea of={host.tabs} />
    </Page>
  ),
});
