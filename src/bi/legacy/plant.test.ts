import { expect, test } from 'vitest';
import { done, lost, open } from '../../../test/driver';
import { modelsOf } from './new_products';
import { lengths } from './overview';

const path = '/Service/GetMainPageData';
const series = (TYPE: string, more = {}) => ({ TYPE, PDTSERIES: '牵引', STDYEAR: 0.579, STDMOM: -0.123, ...more });
const model = (PDTSERIES: string, DATATYPE: string, name: string) => ({
  PDTSERIES,
  DATATYPE,
  ATTENTIONMODELSNAME: name,
  AMOUNTMONTH: 7,
  BASE: 'zu',
  MODELTYPE: '关注产品',
  ATTENTIONMODELS: 'm1',
});
const data = {
  MBI_SalesOverview: [{ STDAMOUNTMONTH: 277, STDPLANMONTH: 9500, AAKAMOUNTMONTH: 5, COMPANYREPERTORY: 30 }],
  MBI_StdAaKOverview: [series('STD', { STDAMOUNTMONTH: 57, STDPLANMONTH: 100 }), series('AAK')],
  MBI_Inventory: [{ PDTSERIES: '载货', COMPANYREPERTORY: 10, BUYOUTREPERTORY: 40 }],
  MBI_StdAaKDetail: [model('自卸', 'AAK', '甲'), model('自卸', 'STD', '乙'), model('牵引', 'AAK', '丙')],
};
const now = '2026-03-05';

test('the overview begins with today and the first plant, leads to details, and goes on to another plant', async () => {
  const page = await open('bi/views/Home/home_sales_overview', { [path]: done(data) }, { now });
  expect(page.text).toContain('市场脉动 - (澜溪)');
  expect(page.text).toContain('3%0/277/9500');
  expect(page.text).toContain('+∞%0/5/0');
  await page.tap('公司库存');
  expect(page.phone.opened.at(-1)!.params.tabName).toBe('库存');

  page.phone.replies[path] = lost;
  await page.tap('市场脉动 - (澜溪)');
  await page.tap('岚川');
  // No figure of one plant under the name of another.
  expect(page.text).not.toContain('9500');
  expect(page.toasts).toHaveLength(1);
  page.phone.replies[path] = done({});
  await page.tap('重新加载');
  expect(page.text).toContain('0/0/0');
  expect(page.sent(path)).toEqual(['澜溪', '岚川', '岚川'].map((location) => ({ location, day: '20260305' })));
  expect(['selectedDate', 'selectedCity', 'selectedCityName'].map((key) => page.phone.records.get(key))).toEqual([
    now,
    '岚川',
    '岚川',
  ]);
});

test('the details begin with the tab that was tapped, and tell of another day', async () => {
  // A stored plant counts only together with its name, which is missing here: the first plant is shown.
  const records = new Map([
    ['selectedDate', '2026-02-03'],
    ['selectedCity', 'zu'],
  ]);
  const page = await open(
    'bi/views/Home/home_sales_detail',
    { [path]: done(data) },
    { params: { tabName: '库存' }, now, phone: { records } },
  );
  expect(page.sent(path)).toEqual([{ location: '澜溪', day: '20260203' }]);
  expect(page.text).toContain('载货库存买断公司库存10买断库存40');
  await page.tap('STD');
  expect(page.text).toContain('STD同比57%STD环比-12%计划完成率57%');
  await page.tap('AAK');
  expect(page.text).toContain('AAK同比58%AAK环比-12%计划完成率+∞');
  await page.tap('关注车型');
  expect(page.phone.opened.at(-1)!.params).toMatchObject({ PDTSERIES: '牵引', STD_AAK: 'AAK' });

  await page.back();
  expect(page.phone.fired).toEqual([]);
  records.set('selectedDate', '2026-02-01');
  await page.hear('refresh_event');
  expect(page.sent(path).at(-1)).toEqual({ location: '澜溪', day: '20260201' });
  await page.back();
  // Told at once, and again on leaving.
  expect(page.phone.fired.map(({ event }) => event)).toEqual(['refresh_event', 'refresh_event']);
});

test('the models of a series lead to their top ten', async () => {
  const params = { PDTSERIES: '自卸', STD_AAK: 'AAK' };
  const page = await open('bi/views/Home/home_sales_focuscar', { [path]: done(data) }, { params, now });
  expect(page.text).toContain('甲');
  expect(page.text).not.toMatch(/[乙丙]/);
  await page.tap('甲');
  expect(page.phone.opened.at(-1)!.params).toMatchObject({
    modelname: '自卸',
    base: 'zu',
    day: '20260305',
    model: 'm1',
    datatype: 'AAK',
    modeltype: '关注产品',
  });
});

test.each([
  { modeltype: '关注产品', service: '/Service/GetTopTenData', title: '牵引TOP10', more: { location: 'zu' } },
  { modeltype: '新产品', service: '/Service/GetTopTenDataForNewProduct', title: 'TOP10', more: {} },
])('the top ten of a $modeltype, by province and by dealer', async ({ modeltype, service, title, more }) => {
  const rows = Array.from({ length: 14 }, (_, at) => ({ TTILE: `地${at}`, AMOUNT: 90 - at }));
  const asked = { day: '20260305', model: 'm1', datatype: 'STD', modelname: '牵引', modeltype };
  const page = await open(
    'bi/views/Home/home_new_advancetop',
    { [service]: done({ MBI_StdAaKProvinceOrDealerTop: rows }) },
    { params: { ...asked, base: 'zu' } },
  );
  expect(page.find(title, 'h1').textContent).toBe(title);
  expect(page.text).toContain('NO.10地9');
  expect(page.text).not.toContain('NO.11');
  await page.tap('经销商');
  expect(page.sent(service)).toEqual(['省', '经销商'].map((viewtype) => ({ ...asked, viewtype, ...more })));
});

test('two counts of a model stand together', () => {
  const row = (ATTENTIONMODELS: string, DATATYPE: string, AMOUNTMONTH: string) => ({
    ATTENTIONMODELS,
    ATTENTIONMODELSNAME: ATTENTIONMODELS,
    DATATYPE,
    AMOUNTMONTH,
  });
  const rows = [
    row('a', 'AAK', '1'),
    row('a', 'STD', '2'),
    row('0', 'STD', '3'),
    row('b', 'AAK', '4'),
    row('c', 'STD', '5'),
  ];
  expect(modelsOf(rows).map(({ name, STD, AAK }) => [name, STD?.AMOUNTMONTH, AAK?.AMOUNTMONTH])).toEqual([
    ['a', '2', '1'],
    ['b', undefined, '4'],
    ['c', '5', undefined],
  ]);
});

test.each([
  [10, 40, [0.25, 1]],
  [0, 5, [0, 1]],
  [40, 40, [1, 1]],
  [0, 0, [9, 9]],
])('%s beside %s', (one, other, long) => expect(lengths(one, other, 9)).toEqual(long));
