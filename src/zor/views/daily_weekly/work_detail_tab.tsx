/** One office's report under review, and those of the days or weeks around it. */
import { signal } from '@preact/signals';
import { call, showFailure } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { DateBar } from '../../../common/ui/date_rows';
import { Failed, Page, Waiting } from '../../../common/ui/pieces';
import { ChildArea, tabHost } from '../../../common/ui/tab_host';
import { compactDay, getNWeekByStr, weekLabel } from '../../../common/weeks';
import { paramsOf } from '../../../common/windows';
import { longDay, noWeekly, weekNameOf } from '../../daily_weekly/records';
import { type ChosenReport, type PeriodEvents, pickPeriod, type ShownReport } from '../../daily_weekly/review';
import type { Report } from '../../daily_weekly/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_detail_tab': { params: { DETAILDATA: ChosenReport }; events: PeriodEvents };
  }
}

const { DETAILDATA } = paramsOf('zor/views/daily_weekly/work_detail_tab');
const { data = {}, type = 'day', vymd = '', firstDay = '' }: Partial<ChosenReport> = DETAILDATA ?? {};
const isDay = type === 'day';
const norgan = String(data.NORGAN ?? '');
/** The report's day; for a weekly report, one day of its week. */
const date = signal(isDay ? longDay(vymd) : firstDay);

const shown = (detail_data: Report): ShownReport => {
  const day = compactDay(date.peek());
  return { detail_data, NORGAN: norgan, vymd: isDay ? day : weekLabel(getNWeekByStr(day)) };
};
const host = tabHost({
  children: {
    report: {
      screen: isDay ? 'zor/views/daily_weekly/work_daily_detail' : 'zor/views/daily_weekly/work_weekly_detail',
      params: () => ({ amountType: shown(isDay ? {} : data) }),
    },
  },
});
const handOver = (report: Report) => host.tell('refreshPage', { amounmtType: shown(report) });

const failed = signal(false);
let asked = 0;
/** Shows only the week asked for last. The former one stays for a moment, so that quick steps don't flicker. */
async function fetchWeek() {
  const own = ++asked;
  failed.value = false;
  const late = setTimeout(() => own === asked && host.hide(), 300);
  const answer = await call(
    '/DailyWeekly/GetWeekDetailList',
    { vYmd: weekNameOf(date.peek()), norgan },
    { mask: false, failure: (text) => own === asked && showFailure(text) },
  );
  clearTimeout(late);
  if (own !== asked) return;
  failed.value = !answer.ok;
  if (!answer.ok) return host.hide();
  host.show('report');
  handOver(answer.reply.data?.WEEKDATA?.[0] ?? noWeekly);
}
const load = () => (isDay ? handOver({}) : fetchWeek());
const take = (day: string) => {
  date.value = day;
  load();
};

screen('zor/views/daily_weekly/work_detail_tab', {
  settings: zorSettings,
  initLoading: () => host.show('report'),
  on: {
    setAmountType: ({ selectType, amountType }) => selectType === 'group_week' && take(amountType),
    setdate: ({ amounttypeDate }) => take(longDay(amounttypeDate)),
  },
  view: () => (
    <Page
      title={isDay ? data.NORNAME : data.VTEXT}
      top={<DateBar unit={type} value={date} onChange={load} onTap={() => pickPeriod(type, date.peek())} />}
    >
      {!host.active.value && (failed.value ? <Failed onRetry={load} /> : <Waiting />)}
      <ChildArea of={host} />
    </Page>
  ),
});
