/** One office's weekly report under review. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { Hint, Page } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { daysOf } from '../../daily_weekly/records';
import { ReportView } from '../../daily_weekly/report_view';
import type { ShownContract } from '../../daily_weekly/review';
import { weeklySections } from '../../daily_weekly/sections';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_weekly_detail': ShownContract;
  }
}

const report = signal(paramsOf('zor/views/daily_weekly/work_weekly_detail').amountType?.detail_data ?? {});

screen('zor/views/daily_weekly/work_weekly_detail', {
  settings: zorSettings,
  on: {
    refreshPage({ amounmtType }) {
      if (amounmtType) report.value = amounmtType.detail_data;
    },
  },
  view: () => (
    <Page>
      <Hint>{Number(report.value.ID) ? daysOf(report.value) : '本周没有周报'}</Hint>
      <ReportView of={report.value} sections={weeklySections} />
    </Page>
  ),
});
