import { expect, test } from 'vitest';
import { done, lost, open } from '../../../../test/driver';

/** What each page shows and asks: `bare` when nothing is handed to it, `full` when it is opened with `params`. */
const twins = [
  {
    id: 'bi/views/area/detail_dealer',
    path: '/SalQuery/GetAreaDealerDetailN',
    bare: { title: '东部-全部商代处', fields: { vAreaCode: '东部' } },
    params: { vBusiOffce: '西部-山西商代处', vAreaCode: '西部' },
    full: { title: '西部-山西商代处', fields: { vAreaCode: '西部' } },
  },
  {
    id: 'bi/views/eight/detail_dealer',
    path: '/SalQuery/GetEightDealerDetail',
    bare: { title: '全国-全部商代处', fields: { vAreaCode: '东部' } },
    params: {
      vBusiOffce: '山西商代处',
      vCompany: '90',
      vCompanyName: '其他战区',
      vAreaCode: '2',
      vAreaCodeName: '北屿',
    },
    full: { title: '北屿-山西商代处', fields: { vWarCode: '90', vAreaCode: '东部', nCompanyId: '2' } },
  },
] as const;
const first = { nPage: 1, nSize: 50, vYm: '202403', vCumName: '', vOrder: '' };

test.each(twins)('$id: whose dealers, of which measure', async ({ id, path, bare, params, full }) => {
  const page = await open(id, { [path]: done({}, []) }, { now: '2024-03-15' });
  expect(page.text).toContain(bare.title);
  expect(page.text).toContain('暂无信息');
  expect(page.sent(path)).toEqual([{ ...first, vQueryType: 'STD', vplatype: 'pc', ...bare.fields }]);

  const more = { ...params, vDate: '2024-02', vBusiOffceId: '1021', vTab: 'PLA', vplatype: 'ydd' };
  const other = await open(id, { [path]: done({}, []) }, { params: more });
  expect(other.text).toContain(full.title);
  expect(other.text).toContain('预订单');
  expect(other.sent(path).at(-1)).toEqual({
    ...first,
    vYm: '202402',
    vQueryType: 'PLA',
    vOrgid: '1021',
    vplatype: 'ydd',
    ...full.fields,
  });
});

const { id, path } = twins[0];
const changes = ['+ ∞', '0%', '-3%', '12%', ''];
const dealer = (at: number) => ({
  VDEALER: `D${at}`,
  VDEALERTEXT: `经销商${at}号`,
  VTEXT: `库存商${at}号`,
  VORGNAME: '山东商代处',
  NDAYQTY: at,
  HB: changes[at % 5],
});
const page50 = ({ nPage, vCumName }: { nPage: number; vCumName: string }) =>
  done(
    { sortRuleList: [{ VVALUE: vCumName || 'NDAYQTY' }, { VVALUE: 'desc' }] },
    nPage === 1 ? Array.from({ length: 50 }, (_, at) => dealer(at)) : [],
  );

test('an empty later page ends the list, a failed one can be pulled again', async () => {
  const page = await open(id, { [path]: page50 }, { params: { vTab: 'ORD' }, now: '2024-03-15' });
  page.phone.replies[path] = lost;
  // The list asks a second after the pull.
  await page.tap('上拉显示更多');
  await page.wait(1000);
  await page.tap('确定');
  page.phone.replies[path] = page50;
  await page.tap('上拉显示更多');
  await page.wait(1000);
  expect(page.sent(path).map(({ nPage }) => nPage)).toEqual([1, 2, 2]);
  expect(page.text).toContain('没有更多数据了');
  expect(page.text).not.toContain('暂无信息');
});

test('a rise is green, one from nothing has no colour, all else is red', async () => {
  await open(id, { [path]: page50 }, { params: { vTab: 'ORD' }, now: '2024-03-15' });
  const colours = [...document.querySelectorAll('tbody tr')]
    .slice(0, 5)
    .map((row) => row.children[3]!.className.trim());
  expect(colours).toEqual(['', 'danger', 'danger', 'ok', 'danger']);
});

test('the service sorts; another measure begins anew; a dealer opens in the month shown', async () => {
  const page = await open(id, { [path]: page50 }, { params: { vTab: 'ORD' }, now: '2024-03-15' });
  // The marked column is the one by which the service has sorted, not the one that was tapped.
  const marked = () => document.querySelector('[aria-sort]')?.textContent;
  expect(marked()).toBe('当日');
  for (const head of ['环比', '环比', '环比', '环比', '同比']) await page.tap(head);
  expect(marked()).toBe('同比');
  await page.hear('setDate', { curDate: '2024-03' });
  await page.hear('setDate', { curDate: '2024-01' });
  await page.tap('库存');
  const asked = page.sent(path).map((data) => [data.vQueryType, data.vYm, data.vCumName, data.vOrder].join(' '));
  expect(asked).toEqual([
    'ORD 202403  ',
    'ORD 202403 HBN 1',
    'ORD 202403 HBN 2',
    'ORD 202403  ',
    'ORD 202403 HBN 1',
    'ORD 202403 TBN 1',
    'ORD 202401 TBN 1',
    'INV 202401  ',
  ]);
  await page.tap('库存商3号');
  expect(page.phone.opened.at(-1)).toMatchObject({
    id: 'bi/views/top100/detail#dealer',
    params: { vdealerArea: '山东商代处', vdealerName: '库存商3号', vdealercode: 'D3', vCurDate: '2024-01' },
  });
});
