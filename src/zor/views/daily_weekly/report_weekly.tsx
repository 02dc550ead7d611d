/** A region's weekly reports, office by office. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { ListEnd, Rows } from '../../../common/ui/list';
import { Card, LongRow, Page } from '../../../common/ui/pieces';
import { type RegionContract, regionReports } from '../../daily_weekly/region_reports';
import { fieldsOf, weeklySections } from '../../daily_weekly/sections';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/report_weekly': RegionContract;
  }
}

const { list, reloadData } = regionReports('zor/views/daily_weekly/report_weekly', (query) =>
  call('/DailyWeekly/SearchReportWeeklyList', query),
);

screen('zor/views/daily_weekly/report_weekly', {
  settings: zorSettings,
  initLoading: list.pull,
  on: { reloadData },
  view: () => (
    <Page>
      <Rows
        of={list.rows.value}
        row={(report, at) => (
          <Card key={at} title={report.VORGANNAME}>
            {Object.values(weeklySections)
              .flatMap(fieldsOf)
              .map(({ name, label }) => (
                <LongRow key={name} label={label}>
                  {report[name]}
                </LongRow>
              ))}
          </Card>
        )}
      />
      <ListEnd of={list} empty="本周没有周报" />
    </Page>
  ),
});
