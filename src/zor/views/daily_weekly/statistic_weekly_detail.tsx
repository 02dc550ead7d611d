/** One office's weekly report. */
import { type OfficeContract, officePage } from '../../daily_weekly/office_report';
import { weeklySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/statistic_weekly_detail': OfficeContract;
  }
}

officePage('zor/views/daily_weekly/statistic_weekly_detail', {
  path: '/DailyWeekly/GetWeeklyDetail',
  sections: weeklySections,
  period: (vYmd, vmonweek) => ({ vYmd, vmonweek }),
  missing: '本周没有周报',
});
