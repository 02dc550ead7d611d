/** One office's daily report. */
import { call } from '../../../common/requests';
import { type OfficeContract, officePage } from '../../daily_weekly/office_report';
import { dailySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/statistic_daily_detail': OfficeContract;
  }
}

officePage('zor/views/daily_weekly/statistic_daily_detail', {
  sections: dailySections,
  ask: (vYmd, _, orgID) => call('/DailyWeekly/GetDailyDetail', { vYmd, orgID }),
  missing: '当日没有日报',
});
