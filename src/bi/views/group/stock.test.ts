import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const texts = (selector: string) => [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const maker = {
  dateName: '2024-03',
  dateValue: '20240315',
  areaName: '西部',
  areaValue: '西部',
  nav_active_code: 'ZX',
  nav_active_name: '自卸',
  content_select: 'stock',
  companyflage: '1',
  ZUV_ZOR_UserID: '0',
};
const dealer = {
  ...maker,
  ZUV_ZOR_UserID: '9501',
  dealerid: '0',
  dealeridName: '全部',
  ndealerid: '11',
  zy_ndealerid: '12',
};
/** The tabs don't repeat who the user is. */
const change = ({ ZUV_ZOR_UserID, ...selection }: typeof maker, more: object) => ({ ...selection, ...more });
const records = { UserInfo_ZOR: { userinfo: { userid: '9501' }, bussinessinfo: [{ VBLOCID: 77 }] } };
const given = (amountType: object) => ({ params: { amountType }, records, now: '2024-05-07' });

const byMaker = '/SalQuery/GetDETAILDataByQueryType';
const byDealer = '/SalQuery/GetDETAILDataByQueryTypeZUV_ZY';
const sums = (...values: (string | number)[]) => ['总库存', '存销比'].map((name, at) => ({ name, value: values[at] }));
const stock = {
  Year_echart: { factory_stock: sums(0, 0), echart: [{ name: '正常', value: 0, type: '超期', value2: 3 }] },
  Day_echart: { saled_stock: sums('1000', '0.6'), echart: [{ value: 500, value2: 300, value3: 200 }] },
  Month_echart: { count_stock: sums(0, '0'), echart: [{ name: '厂家', value: '0', type: '买断', value2: 0 }] },
};

test('the stock of a line follows the tabs around it and leads on', async () => {
  const page = await open('bi/views/group/detail_stock_dump', { [byMaker]: done(stock) }, given(maker));
  // A block that is missing or has only zeros shows dashes. A total of 0 is shown as 0 when there are overdue vehicles.
  expect(texts('dt')).toEqual(['总库存', '存销比', '已完成', '未完成', '总库存', '存销比', '总库存', '存销比']);
  expect(texts('dd')).toEqual(['0', '0', '-', '-', '1000', '0.6', '-', '-']);

  await page.hear('setdate', change(maker, { dateName: '2024-02', dateValue: '20240201', content_select: 'INV' }));
  await page.tap('商代处');
  const { opened } = page.phone;
  expect(opened.at(-1)).toMatchObject({
    id: 'bi/views/group/area_tab',
    params: { amountType: { dateName: '2024-02', dateValue: '20240201', content_select: 'stock' } },
  });
  page.phone.replies[byMaker] = refused('没有数据');
  await page.hear('refreshPage', { amounmtType: { ...maker, dateValue: '' } });
  expect(page.box).toBe('没有数据');
  expect(texts('dd')).toEqual([]);
  const asked = { vQueryType: 'INV', ncompanyflage: '1', vpx: 'ZX', vtype: '西部' };
  expect(page.sent(byMaker)).toEqual(['20240315', '20240201', '20240507'].map((vYmd) => ({ ...asked, vYmd })));
});

test('a dealer sees no business offices, and tractors are not converted', async () => {
  const page = await open('bi/views/group/detail_stock_tow', { [byDealer]: done(stock) }, given(dealer));
  expect(page.text).not.toMatch(/商代处|委改库/);
  await page.hear('setdate', change(dealer, { dealerid: '12' }));
  expect(page.sent(byDealer)).toMatchObject([
    { ndealerid: '11', zy_ndealerid: '12' },
    { ndealerid: '12', zy_ndealerid: 0 },
  ]);
  await page.tap('重点车型');
  expect(page.phone.opened.at(-1)).toMatchObject({ id: 'bi/views/group/detail_stock_top' });
});

const models = {
  companyStock: [
    { VIMPORTANT: '澜溪400 自卸车8×4', NOTHERQTY: 40, NOTHERQTY0: 2, TOTALKC: 42, CJCXB: 0.6 },
    { VIMPORTANT: '澜溪380 自卸车6×4', NOTHERQTY: 7, NOTHERQTY0: 0, TOTALKC: 7, CJCXB: '1.25' },
  ],
  totalStock: [{ VIMPORTANT: '澜溪400 自卸车8×4', CJ: 42, MD: 60, TOTALKC: 102, CXB: 1.4 }],
};
const top = '/SalQuery/GetDetailStockTopData';
const dealerPath = `${top}DMSN`;
const groupPath = '/SalQuery/Get_Group_DetailStockTopDataDMSN';
test.each([
  [
    'the maker',
    maker,
    '自卸-西部重点车型',
    top,
    { areaType: '西部', pxType: 'ZX' },
    [{ vYm: '202403' }, { vYm: '202402' }],
  ],
  [
    'the maker, nothing chosen',
    { ...maker, dateValue: '', areaValue: '', nav_active_code: '' },
    '自卸-西部重点车型',
    top,
    { areaType: '东部', pxType: 'QY' },
    [{ vYm: '202405' }, { vYm: '202402' }],
  ],
  [
    'a dealer',
    dealer,
    '自卸-全部-重点车型',
    dealerPath,
    { nopratorid: '9501', ndealerid: '11', zy_ndealerid: '12', pxType: 'ZX', vcompanyid: '-1' },
    [{ vYmd: '20240315' }, { vYmd: '20240201' }],
  ],
  [
    'a chairman',
    { ...dealer, dealerid: '77' },
    '自卸-全部-重点车型',
    groupPath,
    { nopratorid: '9501', ngdealerid: '77', pxType: 'ZX', vcompanyid: '-1' },
    [{ vYmd: '20240315' }, { vYmd: '20240201' }],
  ],
])('%s looks at the key models', async (_, amountType, title, path, asked, days) => {
  const page = await open('bi/views/group/detail_stock_top', { [path]: done(models) }, given(amountType));
  expect(page.text).toContain(title);
  expect([texts('h3'), texts('dd')]).toEqual([
    ['澜溪400 自卸车8×4', '澜溪380 自卸车6×4', '', '澜溪400 自卸车8×4'],
    ['42', '0.6', '7', '1.25', '-', '-', '102', '1.4'],
  ]);
  // The page is at this month already, so nothing is asked.
  await page.hear('setDate', { curDate: '2024-03' });
  await page.hear('setDate', { curDate: '2024-02' });
  expect(page.sent(path)).toEqual(days.map((day) => ({ ...day, ...asked })));
});

test('business offices stand as the service sends them, until a column sorts them', async () => {
  const path = '/SalQuery/GetSDCDetailAreaData';
  const office = (VORGTEXT: string, CJKC: number | string, MDCXB: number | string) => ({
    VORGTEXT,
    CJKC,
    MDCXB,
    ORDERQTY: 1,
    ORDERCXB: '0',
  });
  const rows = [office('山东商代处', 9, '1.5'), office('安徽商代处', '12', '0.9'), office('河北商代处', '', '12')];
  const params = { vDate: '2024-03', areaName: '东部', pxType: 'QY' };
  const page = await open('bi/views/group/detail_stock_area', { [path]: done(null, rows) }, { params });
  const order = () =>
    texts('tbody td:first-child')
      .map((name) => name.slice(0, 2))
      .join(' ');
  expect(texts('th')).toEqual(['商代处', '厂家库存', '超期库存', '存销比', '买断库存', '存销比']);

  // The third tap on a head ends its sorting: the offices then stand by name. Of the two heads named 存销比, the second
  // one is tapped.
  const seen = [order()];
  for (const head of ['厂家库存', '厂家库存', '厂家库存', '存销比']) {
    await page.tap(head);
    seen.push(order());
  }
  expect(seen).toEqual(['山东 安徽 河北', '安徽 山东 河北', '河北 山东 安徽', '安徽 河北 山东', '安徽 山东 河北']);
  await page.hear('reloadData', { vDate: '2024-02' });
  expect([order(), document.querySelector('[aria-sort]')]).toEqual(['山东 安徽 河北', null]);
  page.phone.replies[path] = done(null, []);
  await page.hear('reloadData', { vDate: '2024-01' });
  expect(page.text).toContain('暂无信息');
  const asked = { vQueryType: 'stock', areaType: '东部', pxType: 'QY', pageNum: 1, pageCount: 10 };
  expect(page.sent(path)).toEqual(['202403', '202402', '202401'].map((vYm) => ({ vYm, ...asked })));
});
