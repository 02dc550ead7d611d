import './reports.css';
import { computed, effect, signal } from '@preact/signals';
import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import type { ReplyTo } from '../../common/services';
import { List, pagedList } from '../../common/ui/list';
import { Button, Entry, Page, Tag } from '../../common/ui/pieces';
import { closeWindow, openEMPWindow, paramsOf } from '../../common/windows';
import { zorSettings } from '../zor_app_settings';
import { markRead, readMarks } from './read_marks';
import type { ReviewContract, Selection } from './review';
import { fieldsOf, type Section } from './sections';
import type { ReviewRow } from './services';

export interface ReviewListContract extends ReviewContract {
  /** `openNext`: the user has read the report that is open, and wants the next one. */
  events: ReviewContract['events'] & { openNext: undefined };
}
type WeeklyList = `zor/views/daily_weekly/work_weekly_${'dynamics' | 'marketing' | 'support'}`;
type ReviewList = 'zor/views/daily_weekly/work_daily' | WeeklyList;
const detail = 'zor/views/daily_weekly/work_detail_tab';

/** The offices' reports of one day or week, to be read one after the other. `name` is the field with the office's name. */
export function reviewList(id: ReviewList, type: 'day' | 'week', name: 'NORNAME' | 'VTEXT') {
  let query: Selection = paramsOf(id).amountType ?? { vymd: '', area: '', firstDay: '' };
  const submitDailyList = pagedList<ReviewRow, ReplyTo<'/DailyWeekly/GetWorkDailyList'>>({
    size: 50,
    delay: 600,
    fetch: (curPage) =>
      call('/DailyWeekly/GetWorkDailyList', { vYmd: query.vymd, areaID: query.area, curPage, pageSize: 50 }),
    read: ({ data }) => data?.DAILYDATA,
  });

  const marks = signal(readMarks());
  const markOf = ({ NORGAN }: ReviewRow) => `${query.vymd} ${NORGAN}`;
  const isRead = (row: ReviewRow) => marks.value.includes(markOf(row));
  const unread = computed(() => submitDailyList.rows.value.filter((row) => !isRead(row)));
  // The next page is there before the user has read this one.
  effect(() => {
    if (submitDailyList.state.value === 'ready' && unread.value.length < 2) submitDailyList.pull();
  });
  let last: ReviewRow | undefined;
  /** The first one below the last that was read, or the first one of all. */
  const next = () => {
    const rows = submitDailyList.rows.peek();
    const from = last ? rows.indexOf(last) : -1;
    return unread.peek().find((row) => rows.indexOf(row) > from) ?? unread.peek()[0];
  };

  function jumpToDetail(row: ReviewRow) {
    last = row;
    marks.value = markRead(markOf(row));
    openEMPWindow(detail, { DETAILDATA: { data: row, type, ...query }, next: next()?.[name] });
  }
  function openNext() {
    const row = next();
    if (row) jumpToDetail(row);
  }

  return {
    list: submitDailyList,
    isRead,
    jumpToDetail,
    on: {
      refreshPage({ amounmtType }: ReviewContract['events']['refreshPage']) {
        if (!amounmtType) return;
        query = amounmtType;
        last = undefined;
        marks.value = readMarks();
        submitDailyList.restart();
      },
      openNext() {
        // At once: the next report has the same window id.
        closeWindow(detail, { slide: 0 });
        openNext();
      },
    },
    /** What stands in the page's foot while something is unread. */
    nextButton: () =>
      unread.value.length > 0 && (
        <Button kind="main" onTap={openNext}>
          看下一份未读（{unread.value.length}）
        </Button>
      ),
  };
}

/** One section of the offices' weekly reports. */
export function weeklyReviewList(id: WeeklyList, section: Section): void {
  const { list, isRead, jumpToDetail, on, nextButton } = reviewList(id, 'week', 'VTEXT');
  screen(id, {
    settings: zorSettings,
    initLoading: list.pull,
    on,
    view: () => (
      <Page foot={nextButton()}>
        <List
          of={list}
          empty="本周没有周报"
          row={(office) => (
            <Entry
              key={office.NORGAN}
              title={office.VTEXT}
              tags={isRead(office) && <Tag kind="fact">已读</Tag>}
              onTap={() => jumpToDetail(office)}
            >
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
