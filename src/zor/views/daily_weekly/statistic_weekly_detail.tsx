/** One office's weekly report. */
import { call } from '../../../common/requests';
import { type OfficeContract, officePage } from '../../daily_weekly/office_report';
import { weeklySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/statistic_weekly_detail': OfficeContract;
  }
}

officePage('zor/views/daily_weekly/statistic_weekly_detail', {
  sections: weeklySections,
  ask: (vYmd, vmonweek, orgID) => call('/DailyWeekly/GetWeeklyDetail', { vYmd, vmonweek, orgID }),
  missing: '本周没有周报',
});
