import type { Answer } from '../../common/requests';
import { type Listed, wholeList } from '../../common/ui/list';
import { compactDay } from '../../common/weeks';
import { paramsOf } from '../../common/windows';
import type { ReportRow } from './services';

/** The lists inside the report statistics show one region's reports of a day, or of the week in which that day lies. */
export interface RegionContract {
  params: { vCurDate: string; areaID: string };
  events: { reloadData: { vDate: string; areaID: string } };
}
type RegionScreen = 'zor/views/daily_weekly/report_daily' | 'zor/views/daily_weekly/report_weekly';
type Ask = (query: { vYmd: string; areaID: string }) => Promise<Answer<Listed<ReportRow>>>;

export function regionReports(id: RegionScreen, ask: Ask) {
  const given = paramsOf(id);
  let asked = { vYmd: compactDay(given.vCurDate ?? ''), areaID: given.areaID ?? '' };
  const list = wholeList<ReportRow>({ fetch: () => ask(asked) });
  return {
    list,
    reloadData({ vDate, areaID }: RegionContract['events']['reloadData']) {
      asked = { vYmd: compactDay(vDate), areaID };
      list.restart();
    },
  };
}
