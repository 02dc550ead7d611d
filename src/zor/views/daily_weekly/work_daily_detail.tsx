/** One office's daily report under review. */
import { screen } from '../../../common/screen';
import { wholeList } from '../../../common/ui/list';
import { paramsOf } from '../../../common/windows';
import { AskedReport } from '../../daily_weekly/office_report';
import { longDay, noDaily } from '../../daily_weekly/records';
import type { ShownContract } from '../../daily_weekly/review';
import { dailySections } from '../../daily_weekly/sections';
import { GetDailyReportList } from '../../daily_weekly/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_daily_detail': ShownContract;
  }
}

let { NORGAN = '', vymd = '' } = paramsOf('zor/views/daily_weekly/work_daily_detail').amountType ?? {};
const list = wholeList({
  fetch: () => GetDailyReportList(longDay(vymd), NORGAN),
  // @outside If there are several reports of the day, the first one is shown.
  read: ({ data }) => data?.dailyData?.slice(0, 1),
});

screen('zor/views/daily_weekly/work_daily_detail', {
  settings: zorSettings,
  initLoading: list.pull,
  on: {
    refreshPage({ amounmtType }) {
      if (!amounmtType) return;
      ({ NORGAN, vymd } = amounmtType);
      list.reread();
    },
  },
  view: () => <AskedReport of={list} sections={dailySections} missing="当日没有日报" instead={noDaily} />,
});
