/** The offices' daily reports under review, in figures. */
import { screen } from '../../../common/screen';
import { ListEnd } from '../../../common/ui/list';
import { Page } from '../../../common/ui/pieces';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import type { ReviewContract } from '../../daily_weekly/review';
import { reviewList } from '../../daily_weekly/review_list';
import { figureColumns } from '../../daily_weekly/sections';
import type { ReviewRow } from '../../daily_weekly/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_daily': ReviewContract;
  }
}

const { list, jumpToDetail, on } = reviewList('zor/views/daily_weekly/work_daily', 'day');
const columns: Column<ReviewRow>[] = [{ head: '商代处', cell: 'NORNAME', width: 104 }, ...figureColumns];

screen('zor/views/daily_weekly/work_daily', {
  settings: zorSettings,
  initLoading: list.pull,
  on,
  view: () => (
    <Page>
      {list.rows.value.length ? (
        <WideTable columns={columns} rows={list.rows.value} onRow={jumpToDetail}>
          <ListEnd of={list} />
        </WideTable>
      ) : (
        <ListEnd of={list} empty="当日没有日报" />
      )}
    </Page>
  ),
});
