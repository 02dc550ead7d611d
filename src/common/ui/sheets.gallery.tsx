import { signal } from '@preact/signals';
import { ListFilter } from 'lucide-preact';
import type { Region } from '../regions';
import { MultiSelectRow, suiPopCheck } from './check_pop';
import type { Entry } from './entries';
import { filterPop, linkagePop, radioPop } from './level_pop';
import { listOf, pickOne, SelectRow } from './list_pop';
import { Card, IconButton, Page } from './pieces';
import { RegionRow } from './region_row';
import type { States } from './states';

const long = '济南泉城重型卡车销售服务有限责任公司第一分公司长清区经十西路维修服务站';
const entry = (text: string): Entry => ({ code: text, text });
const reasons = ['首次分配', '离职转交', '客户要求更换'].map(entry);
const some = [...reasons, ...['地址变更', long, '重复线索', '其他'].map(entry)];
const many = Array.from({ length: 500 }, (_, at) => entry(at % 7 ? `岚川 ${at + 1} 牵引车` : `${at + 1} ${long}`));

const below = ([above]: Entry[]) =>
  (above ? ['一', '二', '三'].map((no) => `${above.text}第${no}重卡贸易`) : ['山东', '河北', long, '江苏']).map(entry);

const reason = signal<Entry | null>(null);
const models = signal<Entry[]>(many.slice(1, 4));
const region = signal<Region[]>([]);

/** A page, over which `act` opens something at once. */
const now = (act: () => void) => {
  setTimeout(act);
  return (
    <Page title="线索分配">
      <Card title="李晓明">{null}</Card>
    </Page>
  );
};

export default {
  rows: () => (
    <Page title="试驾申请">
      <Card title="客户信息">
        <SelectRow label="分配原因" required entries={some} chosen={reason} />
        <SelectRow label="品系" entries={reasons} chosen={reasons[1]} cancel="取消品系选择" />
        <SelectRow label="经销商" locked entries={reasons} chosen={entry(long)} />
        <MultiSelectRow label="意向车型" entries={many} chosen={models} />
        <RegionRow label="省市县" chosen={region} />
      </Card>
    </Page>
  ),
  'one entry': () => now(() => pickOne({ entries: reasons.slice(0, 1) })),
  'a list that could not be had': () => now(() => listOf<Entry>(() => Promise.resolve(undefined), '分配原因')),
  'three entries': () => now(() => pickOne({ entries: reasons, chosen: reasons[1] })),
  'no entry': () => now(() => pickOne({ entries: [] })),
  'more than fit': () => now(() => pickOne({ entries: some })),
  '500 entries, one chosen': () => now(() => pickOne({ entries: many, chosen: many[251] })),
  ticks: () => now(() => suiPopCheck({ entries: some, chosen: some.slice(1, 5) })),
  levels: () => now(linkagePop({ title: '选择经销商', tabs: ['省份', '经销商'], next: below, confirm: () => {} })),
  'levels, half chosen': () =>
    now(
      linkagePop({
        title: '目标经销商',
        tabs: ['省份', '城市', '经销商'],
        next: below,
        chosen: [entry(long)],
        btnfoot: true,
        btnback: true,
        confirm: () => {},
      }),
    ),
  'levels on their way': () =>
    now(
      linkagePop({
        title: '选择经销商',
        tabs: ['省份'],
        next: () => new Promise<Entry[]>(() => {}),
        confirm: () => {},
      }),
    ),
  'a level that could not be had': () =>
    now(linkagePop({ title: '选择经销商', tabs: ['省份'], next: async () => undefined, confirm: () => {} })),
  'filter panel': () => {
    const open = filterPop({ next: below, callback: () => {} });
    setTimeout(open);
    return <Page title="发运跟踪" right={<IconButton icon={ListFilter} label="筛选" onTap={open} />} />;
  },
  'one choice in all': () => now(() => radioPop({ title: '选择部门', tabs: [{ title: '部门', entries: some }] })),
} satisfies States;
