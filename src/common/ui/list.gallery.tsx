import { signal } from '@preact/signals';
import type { Answer, Reply } from '../requests';
import { List, type ListOf, pagedList, wholeList } from './list';
import { Entry, Facts, Page, SearchRow, Tabs, Tag } from './pieces';
import type { States } from './states';

interface Customer {
  name: string;
  phone: string;
  truck: string;
}
const names = ['李晓明', '泉城物流 王经理', '赵海峰', '济南泉城重型卡车运输服务有限责任公司第一分公司车队长', '欧阳'];
const customer = (at: number): Customer => ({
  name: names[at % names.length]!,
  phone: `138 0531 ${1000 + at}`,
  truck: at % 3 ? '牵引车 6×4 岚川 480' : '自卸车 8×4 澜溪 400 加长货箱带液压举升及智能盖顶',
});
const after = <T,>(time: number, value: T) => new Promise<T>((done) => setTimeout(done, time, value));
const reply = (datalist: Customer[]): Answer<Reply> => ({ ok: true, reply: { datalist } });
const lost: Answer<Reply> = { ok: false, end: 'lost', text: '网络繁忙[timeout]，请稍后再试！', reply: {} };
/** So many customers behind a service that takes its time. */
const service = (all: number, size: number) => (page: number) =>
  after(
    600,
    reply(
      Array.from({ length: Math.max(0, Math.min(size, all - (page - 1) * size)) }, (_, at) =>
        customer((page - 1) * size + at),
      ),
    ),
  );

const text = signal('泉城');
const stage = signal('25');
const show = (list: ListOf<Customer>, empty = '未搜索到相关内容，请重新输入！') => {
  queueMicrotask(() => list.state.peek() === 'idle' && list.restart());
  return (
    <Page
      title="商机管理"
      top={
        <>
          <Tabs
            active={stage}
            onChoose={() => list.restart()}
            tabs={['0', '25', '50', '75', '100'].map((key, at) => ({ key, name: `成交概率 ${key}%`, count: at * 21 }))}
          />
          <SearchRow value={text} placeholder="请输入客户姓名/电话/组织名称/销售顾问" onSearch={() => list.restart()} />
        </>
      }
    >
      <List
        of={list}
        empty={empty}
        row={({ name, phone, truck }) => (
          <Entry title={name} tags={<Tag kind="waiting">H</Tag>} onTap={() => {}}>
            <span class="facts">
              <b>{phone}</b> {truck}
            </span>
            <Facts of={{ 跟踪: 4, 进店: 1, 更新时间: '12-25 16:20' }} />
          </Entry>
        )}
      />
    </Page>
  );
};
const state = (list: ListOf<Customer>, empty?: string) => () => show(list, empty);
/** The filter changes while a list stands there. */
const refiltered = (answer: () => Promise<Answer<Reply>>) => () => {
  let asked = 0;
  const list = wholeList<Customer>({ fetch: () => (asked++ ? answer() : service(3, 5)(1)) });
  setTimeout(list.refresh, 1500);
  return show(list);
};

export default {
  'one entry': state(pagedList({ size: 20, fetch: service(1, 20) })),
  'page by page': state(pagedList({ size: 20, delay: 500, fetch: service(500, 20) })),
  'a page fails': state(pagedList({ size: 5, fetch: (page) => (page === 1 ? service(9, 5)(1) : after(600, lost)) })),
  empty: state(pagedList({ size: 20, fetch: service(0, 20) })),
  waiting: state(pagedList({ size: 20, fetch: () => new Promise(() => {}) })),
  failed: state(pagedList({ size: 20, fetch: () => after(300, lost) })),
  'another filter, on its way': refiltered(() => new Promise(() => {})),
  'another filter fails': refiltered(() => after(300, lost)),
  '2,000 rows at once': state(wholeList({ fetch: service(2000, 2000) })),
} satisfies States;
