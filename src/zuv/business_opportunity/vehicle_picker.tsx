import type { ComponentChildren } from 'preact';
import type { Answer } from '../../common/requests';
import { screen } from '../../common/screen';
import { List } from '../../common/ui/list';
import { Entry, Facts, Hint, Page, SearchRow } from '../../common/ui/pieces';
import { searchedList } from '../../common/ui/searched_list';
import { closeWindow, type ScreenId } from '../../common/windows';
import { zuvSettings } from '../zuv_app_settings';
import type { CarTypeRow, Narrowing, Search } from './services';
import type { CarTypeAnswer } from './vehicle';

interface VehiclePicker<Row> {
  title: string;
  fetch: (search: Search) => Promise<Answer<{ datalist?: Row[] }>>;
  size: number;
  hint: string;
  /** The line that tells one row from another, and the others below it. */
  name: [label: string, field: keyof Row & string];
  facts: [label: string, field: keyof Row & string][];
  /** Sends the chosen row to the windows that may have asked for it. */
  answer: (row: Row) => void;
  /** Stays above the list. */
  bar?: ComponentChildren;
  /** What the form has chosen already, in words: only what fits it is offered. */
  narrowedBy?: string;
}

/** A screen to choose from one of the service's lists of vehicles. */
export function vehiclePicker<Row extends { [F in keyof Row]: ComponentChildren }>(
  id: ScreenId,
  { title, fetch, size, hint, name: [nameLabel, nameField], facts, answer, bar, narrowedBy }: VehiclePicker<Row>,
): void {
  const {
    text,
    list: rows,
    change: search,
  } = searchedList({
    size,
    delay: 500,
    fetch: (SelectValue, page) => fetch({ SelectValue, Page: page, Size: size }),
  });
  const choose = (row: Row) => {
    answer(row);
    closeWindow();
  };
  screen(id, {
    settings: zuvSettings,
    initLoading: search,
    view: () => (
      <Page
        title={title}
        top={
          <>
            <SearchRow value={text} placeholder={hint} onSearch={search} />
            {bar}
            {narrowedBy && <Hint>已按所选条件筛选：{narrowedBy}</Hint>}
          </>
        }
      >
        <List
          of={rows}
          empty="未搜索到相关内容，请重新输入！"
          row={(row) => (
            <Entry
              title={
                <>
                  <small>{nameLabel}：</small>
                  {row[nameField]}
                </>
              }
              onTap={() => choose(row)}
            >
              <Facts of={Object.fromEntries(facts.map(([label, field]) => [`${label}：`, row[field]]))} />
            </Entry>
          )}
        />
      </Page>
    ),
  });
}

/** What the pickers of vehicle types and of products both show. */
export const carTypeFacts: [label: string, field: keyof CarTypeRow][] = [
  ['厂牌', 'carFactoryName'],
  ['品牌', 'carBrandName'],
  ['车系代码', 'carSeriesCode'],
  ['车系名称', 'carSeriesName'],
  ['车型代码', 'carTypeCode'],
];
export const carTypeAnswer = (row: CarTypeRow): CarTypeAnswer => ({
  carBrandID: row.carBrandID ?? '',
  carSeries: row.carSeriesID ?? '',
  carTypeID: row.carTypeID ?? '',
  carTypeName: row.carTypeName ?? '',
});

export interface CarTypeFilters extends Narrowing {
  /** The same in words. */
  narrowedBy?: string;
}
