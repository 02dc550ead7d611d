/** One office's reports, day by day and week by week. */
import '../../daily_weekly/reports.css';
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { ChildArea } from '../../../common/ui/tab_host';
import { paramsOf } from '../../../common/windows';
import { dayWeekHost } from '../../daily_weekly/day_week';
import type { OfficeContract } from '../../daily_weekly/office_report';
import { weekNameOf } from '../../daily_weekly/records';
import type { OfficeRow } from '../../daily_weekly/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/statistic_detali_tab': { params: OfficeContract['params'] };
  }
}

const { vCurDate = '', DETAILDATA } = paramsOf('zor/views/daily_weekly/statistic_detali_tab');
const office: OfficeRow = DETAILDATA ?? {};

const host = dayWeekHost({
  screens: {
    day: 'zor/views/daily_weekly/statistic_daily_detail',
    week: 'zor/views/daily_weekly/statistic_weekly_detail',
  },
  start: vCurDate,
  params: (date) => ({ vCurDate: date, DETAILDATA: office }),
  onDate(picked) {
    const vDate = host.date();
    // @outside A picked week is asked for by its name, all else by a day.
    const byName = picked && host.unit() === 'week';
    host.tabs.tell('reloadData', byName ? { vDate: '', vmonweek: weekNameOf(vDate) } : { vDate });
  },
});

const nameOf = (name: string, id: unknown) => (id ? name : <i class="report-missing">{name}(未交)</i>);

screen('zor/views/daily_weekly/statistic_detali_tab', {
  settings: zorSettings,
  initLoading: () => host.tabs.show(!office.DAILYID && office.WEEKLYID ? 'week' : 'day'),
  view: () => (
    <Page
      title={office.VORGANNAME}
      top={
        <>
          <host.Tabs names={{ day: nameOf('日报', office.DAILYID), week: nameOf('周报', office.WEEKLYID) }} />
          <host.Bar />
        </>
      }
    >
      <ChildArea of={host.tabs} />
    </Page>
  ),
});
