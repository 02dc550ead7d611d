import { expect, test } from 'vitest';
import { done, lost, open, pending, refused, type Scripted } from '../../../../test/driver';

const texts = (selector: string) => [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
/** `order` is the column and the way by which the service has sorted; before them stands the number of all rows. */
const page = (TopData: object[], ...order: string[]) =>
  done({ TopData, totalRecords: ['', ...order].map((VVALUE) => ({ VVALUE })) });
const params = { vCurYm: '2024-03', vSysMode: 'ZOR' };
const given = { params, now: '2024-05-07' };

const linesPath = '/SalQuery/GetTopPXType';
const rankPath = '/SalQuery/GetTopPXDataN';
const lines = [
  { CODE: 'QY', VALUE: '牵引' },
  { CODE: 'ZX', VALUE: '自卸' },
];
const dealer = (RR: number, more = {}) => ({
  RR,
  VDEALERTEXT: `经销商${RR}号`,
  VDEALERCODE: `D${RR}`,
  VAREATEXT: '山东商代处',
  NSTDDEVOTED: 1.5,
  ...more,
});
const dealers = [3, 0, '', -2, '无'].map((NSTDRANCHANGED, at) => dealer(at + 1, { NSTDRANCHANGED }));

test('a ranking, its filters, and the way to a dealer', async () => {
  const ranking = await open(
    'bi/views/top100/home',
    { [linesPath]: done(null, lines), [rankPath]: page(dealers, 'NSTD', 'desc') },
    given,
  );
  expect(texts('tbody tr:first-child td').slice(0, 6).join(' ')).toBe('1 经销商1号 山东商代处   3');
  expect([...document.querySelectorAll('tbody tr td:nth-child(6)')].map((cell) => cell.className.trim())).toEqual([
    'ok',
    '',
    '',
    'danger',
    'danger',
  ]);
  expect(texts('[aria-sort]')).toEqual(['STD数量']);

  await ranking.type('请输入经销商名称/编码', '泉城');
  await ranking.tap('STD排名');
  // Whoever chooses again what is chosen already asks for nothing: here 牵引, then the month, and below 自卸.
  await ranking.hear('setPXType', { px: 'QY', pxName: '牵引' });
  await ranking.hear('setPXType', { px: 'ZX', pxName: '自卸' });
  await ranking.hear('setAmountType', { amountType: '东部', amountTypeName: '东部', selectType: 'group_area' });
  await ranking.hear('setDate', { curDate: '2024-03' });
  await ranking.hear('setDate', { curDate: '2024-02' });
  expect(ranking.phone.fired.map(({ event, detail }) => [event, detail])).toEqual([
    ['getCurYm', { vCurYm: '2024-02' }],
  ]);
  await ranking.tap('经销商4号');
  expect(ranking.phone.opened.at(-1)).toMatchObject({
    id: 'bi/views/top100/detail#dealer',
    params: {
      vdealerArea: '山东商代处',
      vdealerName: '经销商4号',
      vdealercode: 'D4',
      vCurDate: '2024-02',
      vpxtype: 'ZX',
      varea: '东部',
    },
  });

  await ranking.tap('委改厂');
  await ranking.tap('自卸');
  await ranking.tap('专用');
  await ranking.tap('商代处');
  const asked = { curPage: 1, pageSize: 100, vYm: '202403', type: '1', vrequire: '', vsearchetext: '' };
  const first = { ...asked, pxtype: 'QY', VAREA: '全国', orderdata: '', ordertype: '1' };
  const sent = ranking.sent(rankPath);
  // The order is part of what is signed.
  expect(JSON.stringify(sent[0])).toBe(JSON.stringify(first));
  const sorted = { vsearchetext: '泉城', orderdata: 'NSTDRANKING' };
  const there = { vYm: '202402', pxtype: 'ZX', VAREA: '东部', orderdata: '', vsearchetext: '' };
  expect(sent.slice(1)).toMatchObject([
    sorted,
    { ...sorted, pxtype: 'ZX', VAREA: '全国' },
    { ...sorted, pxtype: 'ZX', VAREA: '东部', vYm: '202403' },
    { ...sorted, vYm: '202402' },
    { ...there, type: '3', vrequire: 'ZX' },
    { ...there, type: '3', vrequire: 'ZY' },
    { ...there, type: '2', vrequire: '' },
  ]);
});

test('the next page answers the same question, also when an answer was lost', async () => {
  const full = page(Array.from({ length: 50 }, (_, at) => ({ VORGTEXT: `${at + 1}处`, NMSTDRATE: 91.3 })));
  const path = '/SalQuery/GetTopData';
  const offices = await open('bi/views/top100/home_org', { [path]: full }, given);
  expect(texts('tbody tr:first-child td').slice(0, 3)).toEqual(['1处', '', '91.3%']);
  await offices.type('请输入商代处名称', '山');
  offices.phone.replies[path] = lost;
  await offices.tap('上拉显示更多');
  // The list asks a second after the pull.
  await offices.wait(1000);
  await offices.tap('确定');
  offices.phone.replies[path] = page([]);
  await offices.tap('上拉显示更多');
  await offices.wait(1000);
  expect(offices.text).toContain('没有更多数据了');
  await offices.tap('搜索');
  expect(offices.text).toContain('暂无信息');
  const asked = offices.sent(path).map(({ curPage, vsearchetext }) => [curPage, vsearchetext]);
  expect(asked).toEqual([
    [1, ''],
    [2, ''],
    [2, ''],
    [1, '山'],
  ]);
});

test.each([
  ['refused', refused('没有权限'), '没有权限', '重新加载'],
  ['empty', done(null, []), '', '暂无信息'],
])('without product lines there is no ranking yet: %s', async (_, reply, box, text) => {
  const ranking = await open('bi/views/top100/home', { [linesPath]: reply, [rankPath]: page(dealers) }, given);
  expect([ranking.box, ranking.sent(rankPath), texts('[role=tab]')]).toEqual([box, [], []]);
  expect(ranking.text).toContain(text);
  await ranking.hear('setDate', { curDate: '2024-02' });
  expect(ranking.sent(rankPath)).toMatchObject([{ vYm: '202402', pxtype: '' }]);
});

const fundsPath = '/SalQuery/GetFinStatsData';
const officesPath = '/SalQuery/GetFinSDCList';
const regionsPath = '/SalQuery/GetFinAreaList';
const places = {
  [officesPath]: done(null, [
    { ID: 0, NAME: '全部' },
    { ID: 11, NAME: '山东商代处' },
  ]),
  [regionsPath]: done(null, [
    { ID: '-1', NAME: '全国' },
    { ID: '1', NAME: '西部' },
  ]),
};

test('funds of dealers or offices, each with a filter that stays', async () => {
  const rows = [
    { VDEALERTEXT: '泉城', VORGTEXT: '山东商代处', N7: 60, NFLAG2: '1' },
    { N7: 90, NFLAG2: 0 },
  ];
  const funds = await open(
    'bi/views/top100/financial_stats',
    { ...places, [fundsPath]: page(rows, 'N7', 'asc') },
    given,
  );
  const cell = (row: number) => document.querySelector(`tbody tr:nth-child(${row}) td:nth-child(6)`)!;
  expect([cell(1), cell(2)].map((one) => [one.textContent, one.className.trim()])).toEqual([
    ['60%', 'danger'],
    ['90%', 'ok'],
  ]);
  await funds.hear('setFinArea', { id: '0', name: '全部' });
  await funds.hear('setFinArea', { id: '11', name: '山东商代处' });
  await funds.tap('资金缺口/万');
  await funds.type('请输入经销商名称/编码', '泉城');
  await funds.tap('商代处');
  await funds.hear('setFinArea', { id: '1', name: '西部' });
  const asked = { curPage: 1, pageSize: 30, vYm: '202403', type: '1', sdcID: '0', areaID: '', vsearchetext: '' };
  const sent = funds.sent(fundsPath);
  expect(JSON.stringify(sent[0])).toBe(JSON.stringify({ ...asked, orderdata: '', ordertype: '1' }));
  expect(sent.slice(1)).toMatchObject([
    { type: '1', sdcID: '11', areaID: '-1' },
    { type: '1', sdcID: '11', orderdata: 'N6' },
    { type: '2', sdcID: '11', areaID: '-1', orderdata: '', vsearchetext: '' },
    { type: '2', sdcID: '11', areaID: '1' },
  ]);
});

test("a table does not wait for the other one's choice", async () => {
  const late: Record<string, Scripted> = { ...places, [regionsPath]: pending, [fundsPath]: page([{}]) };
  const funds = await open('bi/views/top100/financial_stats', late, given);
  expect(funds.sent(fundsPath)).toMatchObject([{ sdcID: '0', areaID: '' }]);
});

test('without its list of regions, the offices table can be tried again', async () => {
  const replies: Record<string, Scripted> = { [officesPath]: lost, [regionsPath]: lost, [fundsPath]: page([]) };
  const funds = await open('bi/views/top100/dynasty', replies, given);
  // Both lists of choices have failed, but the lost connection is told only once.
  await funds.tap('确定');
  expect([document.querySelectorAll('.box').length, funds.sent(fundsPath)]).toEqual([0, []]);
  Object.assign(funds.phone.replies, places);
  await funds.tap('重新加载');
  expect(funds.sent(fundsPath)).toMatchObject([{ type: '2', sdcID: '0', areaID: '-1' }]);
});
