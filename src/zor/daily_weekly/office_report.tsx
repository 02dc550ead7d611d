import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import { ListEnd, type ListOf, wholeList } from '../../common/ui/list';
import { Failed, Hint, Page } from '../../common/ui/pieces';
import { compactDay } from '../../common/weeks';
import { paramsOf } from '../../common/windows';
import { zorSettings } from '../zor_app_settings';
import { ReportView } from './report_view';
import type { Report, Section } from './sections';

/** An office, and the reports that it has handed in; an id is empty when there is none. */
export interface OfficeRow {
  NORGAN: string | number;
  VORGANNAME: string;
  DAILYID: string | number;
  WEEKLYID: string | number;
}
export interface OfficeContract {
  params: { vCurDate: string; DETAILDATA: OfficeRow };
  /** `vmonweek`: the week by its name, instead of by one of its days. */
  events: { reloadData: { vDate: string; vmonweek?: string } };
}
type OfficeScreen = 'zor/views/daily_weekly/statistic_daily_detail' | 'zor/views/daily_weekly/statistic_weekly_detail';

interface OfficePage {
  path: string;
  sections: Record<string, Section>;
  /** How the day or the week is asked for. */
  period: (vYmd: string, vmonweek: string) => object;
  missing: string;
}
const noShares = { CJCQB: '0%', MD3B: '0%', MD6B: '0%' };
interface AskedReportProps extends Pick<OfficePage, 'sections' | 'missing'> {
  of: ListOf<Report>;
}
/** The report that a service was asked for. The one before stays until the next is there, or until that has failed. */
export function AskedReport({ of: list, sections, missing }: AskedReportProps) {
  const reports = list.rows.value;
  const state = list.state.value;
  const isMissing = !reports.length && state === 'ended';
  return (
    <Page>
      {isMissing && <Hint>{missing}</Hint>}
      {state !== 'failed' &&
        (isMissing ? [noShares] : reports).map((report, at) => <ReportView key={at} of={report} sections={sections} />)}
      {state === 'failed' ? <Failed onRetry={() => list.refresh()} /> : !isMissing && <ListEnd of={list} />}
    </Page>
  );
}
/** One office's report, to read. */
export function officePage(id: OfficeScreen, { path, sections, period, missing }: OfficePage): void {
  const { vCurDate = '', DETAILDATA } = paramsOf(id);
  let asked = period(compactDay(vCurDate), '');
  const list = wholeList<Report>({ fetch: () => call(path, { ...asked, orgID: DETAILDATA?.NORGAN }) });

  screen(id, {
    settings: zorSettings,
    initLoading: list.pull,
    on: {
      reloadData({ vDate, vmonweek = '' }) {
        asked = period(compactDay(vDate), vmonweek);
        list.refresh({ top: scrollY });
      },
    },
    view: () => <AskedReport of={list} sections={sections} missing={missing} />,
  });
}
