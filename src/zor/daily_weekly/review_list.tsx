import './reports.css';
import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import { List, pagedList } from '../../common/ui/list';
import { Entry, Page } from '../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../common/windows';
import { zorSettings } from '../zor_app_settings';
import type { Unit } from './day_week';
import type { ReviewContract, Selection } from './review';
import { fieldsOf, type Section } from './sections';
import type { ReviewRow } from './services';

type WeeklyList = `zor/views/daily_weekly/work_weekly_${'dynamics' | 'marketing' | 'support'}`;
type ReviewList = 'zor/views/daily_weekly/work_daily' | WeeklyList;

/** The offices' reports of one day or week. */
export function reviewList(id: ReviewList, type: Unit) {
  let query: Selection = paramsOf(id).amountType ?? { vymd: '', area: '', firstDay: '' };
  const list = pagedList({
    size: 50,
    delay: 600,
    fetch: (curPage) =>
      call('/DailyWeekly/GetWorkDailyList', { vYmd: query.vymd, areaID: query.area, curPage, pageSize: 50 }),
    read: ({ data }) => data?.DAILYDATA,
  });
  return {
    list,
    jumpToDetail: (data: ReviewRow) =>
      openEMPWindow('zor/views/daily_weekly/work_detail_tab', { DETAILDATA: { data, type, ...query } }),
    on: {
      refreshPage({ amounmtType }: ReviewContract['events']['refreshPage']) {
        if (!amounmtType) return;
        query = amounmtType;
        list.restart();
      },
    },
  };
}

/** One section of the offices' weekly reports. */
export function weeklyReviewList(id: WeeklyList, section: Section): void {
  const { list, jumpToDetail, on } = reviewList(id, 'week');
  screen(id, {
    settings: zorSettings,
    initLoading: list.pull,
    on,
    view: () => (
      <Page>
        <List
          of={list}
          empty="本周没有周报"
          row={(office) => (
            <Entry key={office.NORGAN} title={office.VTEXT} onTap={() => jumpToDetail(office)}>
              {fieldsOf(section).map(({ name, label }) => (
                <p key={name} class="report-text">
                  <small>{label}</small>
                  {office[name] || '未填写'}
                </p>
              ))}
            </Entry>
          )}
        />
      </Page>
    ),
  });
}
