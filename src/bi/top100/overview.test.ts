import { expect, test } from 'vitest';
import { readTold } from '../../common/services';
import { changeText, dealerStock, goalRing, goals, ranksOf, type StockName } from './overview';
import type { Overview } from './services';

const told = (figures: object) => readTold(figures) as Overview;

test.each([
  [120, 100, '20.0%'],
  [80, '100', '-20.0%'],
  [1123.4, 1000, '12.3%'],
  ['', 50, '-100.0%'],
  [100, 100, '-'],
  [120, 0, '-'],
  [120, '', '-'],
])('%s after %s is a change of %s', (now, before, text) => expect(changeText(now, before)).toBe(text));

test.each([
  [120, 100, '120%', [120, 0]],
  [50, 200, '25%', [50, 150]],
  // With the slices 0 and 1, the whole ring has the colour of what is left to do.
  ['', 50, '--', [0, 1]],
  [0, 0, '+∞', [0, 1]],
  [0, 50, '0%', [0, 50]],
])('a ring of %s for a target of %s', (NQTY1, NQTY_M, text, slices) => {
  const [ring] = goalRing(told({ dataList1: [{ NQTY1 }], dataList2: [{ NQTY_M }] }), goals[0]!);
  const { title, series } = ring as { title: { text: string }; series: { data: { value: number | string }[] }[] };
  expect([title.text, series[0]!.data.map(({ value }) => Number(value))]).toEqual([`${text}\n完成率`, slices]);
});

const bought = (...ages: (number | string)[]) => Object.fromEntries(ages.map((age, at) => [`NOTHERQTY${at + 1}`, age]));
test.each<[StockName, object, number | string, object]>([
  ['厂家', { NOTHERQTY: 20, NOTHERQTY0: 5 }, 10, { 总库存: '25', 存销比: 2.5 }],
  ['厂家', { NOTHERQTY: 1, NOTHERQTY0: '' }, 4, { 总库存: '1', 存销比: 0.3 }],
  ['厂家', { NOTHERQTY: 0, NOTHERQTY0: 0 }, 5, { 总库存: '0', 存销比: 0 }],
  ['厂家', { NOTHERQTY: '', NOTHERQTY0: '' }, 5, { 总库存: '-', 存销比: '-' }],
  ['买断', bought(10, 15, 5), 10, { 总库存: '30', 存销比: 3 }],
  ['买断', bought(12, 0, 0), '', { 总库存: '12', 存销比: '+∞' }],
])('the stock %s of %o, with %s sold last month', (name, stock, NLASTTY, figures) => {
  expect(dealerStock(told({ dataList5: [stock], dataList3: [{ NLASTTY }] }), name).figures).toEqual(figures);
});

test('stock at the conversion works has the parts that the service names, or the usual ones', () => {
  const echart = [{ name: '0-30天', value: '4' }];
  expect(dealerStock({ wg_stock_echart: { stock: [{ value: '4' }, { value: '1' }], echart } }, '委改')).toEqual({
    bands: echart,
    figures: { 总库存: '4' },
  });
  const empty = dealerStock({ wg_stock_echart: { stock: [{ value: '' }], echart: [] } }, '委改');
  expect([empty.bands.map(({ name }) => name), empty.figures.总库存]).toEqual([
    ['0-58天', '58-1100天', '>1100天'],
    '-',
  ]);
});

test('ranks in the country and in the area', () => {
  const row = { NSTDRANKING: '12', NSTDRANCHANGED: '3', NSTDDEVOTED: '1.5' };
  const area = { NSTDRANKING2: '2', NSTDRANCHANGED2: '-2', NSTDDEVOTED2: '' };
  expect(ranksOf({ ...row, ...area })).toEqual([
    { name: '全国', rank: '12', change: '3', share: '1.5%', by: 1, shareBy: 1 },
    { name: '区域', rank: '2', change: '-2', share: '', by: -1, shareBy: 0 },
  ]);
});
