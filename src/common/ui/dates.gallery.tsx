import { signal } from '@preact/signals';
import { type DateAsked, suiCalendar } from './calendar';
import { clean } from './clean';
import { DateRange, makeDateRange } from './date_range';
import { DateBar, DateRow } from './date_rows';
import { Card, FieldRow, Page, SearchRow, TextRow } from './pieces';
import { RangeRow, suiRange } from './range';
import type { States } from './states';

const open = (asked: DateAsked) => () => {
  setTimeout(() => suiCalendar(asked));
  return <Page title="标题">{null}</Page>;
};
const text = signal('');
const day = signal('2026-02-05');
const nothing = signal('');
const range = makeDateRange({ start: ['2026-01-05', '2026-02-05'], pick: { most: 30 } });
const empty = makeDateRange({ start: ['', ''] });
const price = suiRange({ max: 50, unit: '万元' });
price.set(10, 30);
const power = suiRange({ max: 600, unit: '马力' });

/** Dates and periods; also ranges of figures, and fields that clean what is typed. */
export default {
  day: open({ title: '请选择起始日期', value: '2026-02-05', clear: true }),
  'day in bounds': open({
    title: '预计办理下一步手续的日期（含节假日）',
    value: '2026-08-05',
    min: '2026-08-03',
    max: '2026-08-20',
  }),
  month: open({ kind: 'month', title: '请选择月份', value: '2026-02', max: '2026-08', clear: true }),
  year: open({ kind: 'year', value: '2026' }),
  time: open({ kind: 'time', title: '接待时间', value: '09:30' }),
  'day and time': open({ kind: 'minute', title: '预计解除时间', clear: true }),
  rows: () => (
    <Page title="日期" top={<DateRange of={range} />}>
      <DateRange of={empty} />
      <DateBar unit="day" value={day} clear />
      <DateBar unit="week" value={day} />
      <DateBar unit="month" value={nothing} clear />
      <Card>
        <DateRow label="预购日期" required chosen={day} />
        <DateRow label="要货日期" chosen={nothing} clear />
        <DateRow label="来店时间" chosen={nothing} kind="minute" separator="/" />
        <DateRow label="提车日期" chosen={day} locked />
      </Card>
    </Page>
  ),
  'search with range': () => (
    <Page
      title="计划查询"
      top={
        <>
          <SearchRow value={text} placeholder="请输入计划编号" onSearch={() => {}} clean={clean.code} />
          <DateRange of={range} />
        </>
      }
    >
      {null}
    </Page>
  ),
  range: () => (
    <Page title="筛选">
      <Card>
        <RangeRow label="价格" range={price} />
        <RangeRow label="发动机马力" range={power} />
      </Card>
    </Page>
  ),
  typing: () => (
    <Page title="输入">
      <Card>
        <FieldRow label="发动机号" value={signal('')} clean={clean.code} autocapitalize="characters" />
        <FieldRow label="里程" value={signal('')} clean={clean.digits} />
        <FieldRow label="单价" value={signal('')} clean={clean.money} />
        <FieldRow label="利率" value={signal('')} clean={clean.decimal(4)} />
        <TextRow label="备注" value={signal('')} clean={clean.noChinese} />
      </Card>
    </Page>
  ),
} satisfies States;
