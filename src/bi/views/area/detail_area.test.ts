import { expect, test } from 'vitest';
import { done, open, pending, refused } from '../../../../test/driver';

const shown = { vDate: '2024-02', vBusiOffce: '山东商代处', vBusiOffceId: '123', vTab: 'STD' };
const twins = [
  {
    id: 'bi/views/area/detail_area',
    path: '/SalQuery/getAreaAllDateAndType',
    params: { ...shown, vCompany: '9', vAreaCode: '东部' },
    title: '东部-山东商代处',
    fields: { norgid: '123', areaType: '东部' },
    dealers: { vBusiOffce: '东部-山东商代处', vAreaCode: '东部' },
  },
  {
    id: 'bi/views/eight/detail_area',
    path: '/SalQuery/getEightAllDateAndType',
    params: { ...shown, vCompany: '40', vCompanyName: '齐鲁战区', vAreaCode: '2', vAreaCodeName: '北屿' },
    title: '北屿-山东商代处',
    fields: { vorgid: '123', nWarCode: '40', nCompanyId: '2' },
    dealers: {
      vBusiOffce: '山东商代处',
      vCompany: '40',
      vCompanyName: '齐鲁战区',
      vAreaCode: '2',
      vAreaCodeName: '北屿',
    },
  },
] as const;
const sales = (NQTY: string | number) => ({ aak_vpx: [{ VPX: 'QY', NQTY, LOSTCOUNT: 1, NTASK: 90 }] });
const all = {
  STD_Date: sales(81),
  AAK_Date: sales(''),
  ORD_Date: { order_month_data: [{}], order_year_data: [{ NOTQTY: 11, NQTY: 222 }] },
  INV_Date: { stock_cjkc_z: [{ VPX: '牵引', NQTYCOUNTS: 33, VCOUNTS: 30, VCOUNTSNOT: 3 }] },
};

test.each(twins)('$id: whose figures, and whose dealers', async ({ id, path, params, title, fields, dealers }) => {
  const page = await open(id, { [path]: done(all) }, { params, now: '2024-03-15' });
  expect(page.text).toContain(title);
  expect(page.text).toContain('STD-日趋势');
  expect(page.text).toContain('月累计 81目标 90');
  // The other product lines have no figures, and show dashes.
  expect(page.text).toContain('月累计 -目标 -');
  await page.tap('经销商');
  expect(page.phone.opened.at(-1)).toMatchObject({
    id: id.replace('detail_area', 'detail_dealer'),
    params: { vDate: '2024-02', vBusiOffceId: '123', vTab: 'STD', vplatype: 'pc', ...dealers },
  });
  expect(page.sent(path)).toEqual([{ yDate: '202402', ...fields, vPlaType: 'pc' }]);
});

const [{ id, path, params }] = twins;
test('a month and a plan hold for all measures', async () => {
  const page = await open(id, { [path]: done(all) }, { params: { ...params, vTab: 'AAK' }, now: '2024-03-15' });
  expect(page.text).toContain('月累计 -目标 90');
  await page.tap('月');
  await page.tap('排产');
  expect(page.find('周').getAttribute('aria-pressed')).toBe('true');
  await page.tap('类型');
  expect(page.phone.opened.at(-1)!.params.amountType).toMatchObject({ value: 'pc', pageId: id });
  await page.hear('setAmountType', { amountType: 'ydd', amountTypeName: '预订单', selectType: 'group_area' });
  expect(page.text).toContain('预订单-品系');
  await page.tap('当前年月');
  await page.tap('2024-01');
  await page.tap('订单');
  expect(page.text).toContain('未交车11年累计222');
  await page.tap('经销商');
  expect(page.phone.opened.at(-1)!.params).toMatchObject({ vDate: '2024-01', vTab: 'ORD', vplatype: 'ydd' });
  expect(page.sent(path).map(({ yDate, vPlaType }) => `${yDate} ${vPlaType}`)).toEqual([
    '202402 pc',
    '202402 pc',
    '202402 ydd',
    '202401 ydd',
    '202401 ydd',
  ]);
});

test('the stock stays in the view that was chosen; a refusal leaves its figures, an overtaken answer changes none', async () => {
  const page = await open(id, { [path]: done(all) }, { params: { ...params, vTab: 'INV' }, now: '2024-03-15' });
  await page.tap('趋势');
  page.phone.replies[path] = pending;
  await page.tap('STD');
  page.phone.replies[path] = refused('没有数据');
  await page.tap('库存');
  expect(page.box).toBe('没有数据');
  await page.tap('确定');
  page.phone.answer(path, done({}));
  await page.wait();
  expect(page.text).toContain('库存-买断超期');
  await page.tap('明细');
  expect(page.text).toContain('总库存33');
});
