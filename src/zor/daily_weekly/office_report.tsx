import type { Answer } from '../../common/requests';
import { screen } from '../../common/screen';
import { ListEnd, type Listed, type ListOf, wholeList } from '../../common/ui/list';
import { Failed, Hint, Page } from '../../common/ui/pieces';
import { compactDay } from '../../common/weeks';
import { paramsOf } from '../../common/windows';
import { zorSettings } from '../zor_app_settings';
import { ReportView } from './report_view';
import type { Section } from './sections';
import type { OfficeRow, Report, ReportRow } from './services';

export interface OfficeContract {
  params: { vCurDate: string; DETAILDATA: OfficeRow };
  /** `vmonweek`: the week by its name, instead of by one of its days. */
  events: { reloadData: { vDate: string; vmonweek?: string } };
}
type OfficeScreen = 'zor/views/daily_weekly/statistic_daily_detail' | 'zor/views/daily_weekly/statistic_weekly_detail';

interface AskedReportProps {
  of: ListOf<ReportRow>;
  sections: Record<string, Section>;
  /** The text when there is no report, and the empty report that is shown below it. */
  missing: string;
  /** @outside One office's page shows its fields empty, the review of a day shows figures of 0. */
  instead?: Report;
}
/** The report that was asked for. While another one is loading, the old one stays on the screen. */
export function AskedReport({ of: list, sections, missing, instead = {} }: AskedReportProps) {
  const reports = list.rows.value;
  const state = list.state.value;
  if (state === 'failed')
    return (
      <Page>
        <Failed onRetry={() => list.refresh()} />
      </Page>
    );
  if (state === 'ended' && !reports.length)
    return (
      <Page>
        <Hint>{missing}</Hint>
        <ReportView of={instead} sections={sections} />
      </Page>
    );
  return (
    <Page>
      {reports.map((report, at) => (
        <ReportView key={at} of={report} sections={sections} />
      ))}
      <ListEnd of={list} />
    </Page>
  );
}

interface OfficePage extends Pick<AskedReportProps, 'sections' | 'missing'> {
  /** Asks for a day, for the week that it lies in, or for a week by its name. */
  ask: (vYmd: string, vmonweek: string, orgID: string) => Promise<Answer<Listed<ReportRow>>>;
}
/** One office's report, to read. */
export function officePage(id: OfficeScreen, { ask, ...shown }: OfficePage): void {
  const { vCurDate = '', DETAILDATA } = paramsOf(id);
  let asked: [vYmd: string, vmonweek: string] = [compactDay(vCurDate), ''];
  const list = wholeList<ReportRow>({ fetch: () => ask(...asked, DETAILDATA?.NORGAN ?? '') });

  screen(id, {
    settings: zorSettings,
    initLoading: list.pull,
    on: {
      reloadData({ vDate, vmonweek = '' }) {
        asked = [compactDay(vDate), vmonweek];
        list.reread();
      },
    },
    view: () => <AskedReport of={list} {...shown} />,
  });
}
