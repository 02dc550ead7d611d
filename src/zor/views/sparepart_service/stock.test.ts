import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';
import { foundAt } from '../../../../test/phone';

const path = '/SparepartService/GetSparepartStockList';
const list = 'zor/views/sparepart_service/sparepart_inventory_list';
const here = { lng: 117, lat: 36 };
/** A degree of latitude is 111195 m. */
const stock = (metres: number) => ({
  VSPACODE: 'AB-1 X',
  VSPANAME: '滤芯',
  VWHCODE: `W${metres}`,
  VWHNAME: `${metres}米仓`,
  NCOUNT: 3,
  VLNG: String(here.lng),
  VLAT: here.lat + metres / 111194.9266,
});
const counts = [{ VLNG: '117', VLAT: '36', NCOUNT: '3' }];
const start = (reply: object, phone = {}) =>
  open(list, { [path]: reply }, { phone: { fix: foundAt(here.lng, here.lat), ...phone } });

test('a part is found in the warehouses around', async () => {
  const page = await start(done({}, [stock(40), stock(1234), stock(1251)]));
  await page.tap('查询');
  await page.type('请输入订货备件号', 'ab-1 件');
  await page.tap('查询');
  expect(page.toasts).toEqual(['请输入订货备件单号！']);
  expect(page.sent(path)).toEqual([{ vSpaKey: 'AB-1 ', vWHCode: '', vLng: 117, vLat: 36 }]);
  expect(page.text.match(/距离 [\d.]+km/g)).toEqual(['距离 0.0km', '距离 1.2km', '距离 1.3km']);
  await page.tap('1234米仓');
  expect(page.phone.opened).toMatchObject([{ params: { vSpaKey: 'AB-1 X', vWHCode: 'W1234', ...here } }]);
});

test('what was found survives a failure, but not the next answer', async () => {
  const page = await start(done({ sparepartCount: counts }, [stock(1234)]));
  await page.type('请输入订货备件号', 'A');
  await page.tap('查询');
  page.phone.replies[path] = refused('查询超时');
  await page.tap('查询');
  expect([page.box, page.text]).toEqual(['查询超时', expect.stringContaining('1234米仓')]);
  await page.tap('确定');
  await page.tap('库存分布');
  expect(page.phone.opened).toMatchObject([{ params: { mapList: counts } }]);
  page.phone.replies[path] = done({}, []);
  await page.tap('查询');
  await page.tap('库存分布');
  expect(page.toasts.at(-1)).toBe('暂无库存分布数据！');
});

test.each([
  ['refused', { mayLocate: false }, []],
  ['without a fix', { fix: foundAt(0, 0, { locType: '62' }) }, ['定位失败，请保证当前网络畅通并开启定位！']],
  ['with a fix without a place', { fix: foundAt(0, 0, { isGpsLoaction: true }) }, ['定位坐标转换失败，请重新定位！']],
])('locating %s leaves nothing to measure from', async (_, phone, told) => {
  const page = await start(done(), phone);
  await page.type('请输入订货备件号', 'A');
  await page.tap('查询');
  expect([page.toasts, page.sent(path)]).toEqual([[...told, '请重新进入页面获取定位信息！'], []]);
});

test('the map shows the quantity at each warehouse, but no 0', async () => {
  const mapList = [...counts, { VLNG: '118', VLAT: '37', NCOUNT: '0' }];
  const page = await open('zor/views/sparepart_service/sparepart_inventory_map', {}, { params: { mapList } });
  // Waits until the map's own code is loaded.
  await page.wait();
  expect([...document.querySelectorAll('.stock-marker b')].map((label) => label.textContent)).toEqual(['3', '']);
});

test("one warehouse's shelves", async () => {
  const params = { vSpaKey: 'A', vWHCode: 'W1', ...here };
  const reply = done(undefined, null, { datalist1: [{ ...stock(1), VLOCATION: 'A1-03' }] });
  const page = await open('zor/views/sparepart_service/sparepart_inventory_detail', { [path]: reply }, { params });
  expect(page.sent(path)).toEqual([{ vSpaKey: 'A', vWHCode: 'W1', vLng: 117, vLat: 36 }]);
  expect(page.text).toContain('货位 A1-03');
});
