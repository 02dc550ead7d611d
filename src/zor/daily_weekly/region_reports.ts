import type { Answer } from '../../common/requests';
import { type Listed, wholeList } from '../../common/ui/list';
import { compactDay } from '../../common/weeks';
import { paramsOf } from '../../common/windows';
import type { ReportRow } from './services';

/** The lists below the report statistics: which day, or a day of which week, and of which region. */
export interface RegionContract {
  params: { vCurDate: string; areaID: string };
  events: { reloadData: { vDate: string; areaID: string } };
}
type RegionScreen = 'zor/views/daily_weekly/report_daily' | 'zor/views/daily_weekly/report_weekly';
type Ask = (query: { vYmd: string; areaID: string }) => Promise<Answer<Listed<ReportRow>>>;

export function regionReports(screen: RegionScreen, ask: Ask) {
  const { vCurDate = '', areaID = '' } = paramsOf(screen);
  let asked = { vYmd: compactDay(vCurDate), areaID };
  const list = wholeList<ReportRow>({ fetch: () => ask(asked) });
  return {
    list,
    reloadData({ vDate, areaID }: RegionContract['events']['reloadData']) {
      asked = { vYmd: compactDay(vDate), areaID };
      list.restart();
    },
  };
}
