/** The figures of a region's daily reports, office by office. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { ListEnd } from '../../../common/ui/list';
import { Page } from '../../../common/ui/pieces';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { type RegionContract, regionReports } from '../../daily_weekly/region_reports';
import { figureColumns } from '../../daily_weekly/sections';
import type { ReportRow } from '../../daily_weekly/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/report_daily': RegionContract;
  }
}

const { list, reloadData } = regionReports('zor/views/daily_weekly/report_daily', (query) =>
  call('/DailyWeekly/SearchReportDailyList', query),
);
const columns: Column<ReportRow>[] = [{ head: '商代处', cell: 'VORGANNAME', width: 104 }, ...figureColumns];

screen('zor/views/daily_weekly/report_daily', {
  settings: zorSettings,
  initLoading: list.pull,
  on: { reloadData },
  view: () => (
    <Page>
      {list.rows.value.length ? (
        <WideTable columns={columns} rows={list.rows.value} />
      ) : (
        <ListEnd of={list} empty="当日没有日报" />
      )}
    </Page>
  ),
});
