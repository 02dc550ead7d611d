import { expect, test, vi } from 'vitest';
import { answered } from '../../../../test/after_sales';
import { open, refused } from '../../../../test/driver';
import { fake, foundAt } from '../../../../test/phone';
import type { MapProps } from '../../../common/map/overlays';

/** No map is drawn here: the tests look at what the map is told to show. */
let map: Omit<MapProps, 'tools'>;
vi.mock('../../../common/map/draw', () => ({
  drawMap(_place: unknown, given: typeof map) {
    map = given;
    return () => {};
  },
}));
const names = () => map.overlays!.value.map((overlay) => ('marker' in overlay ? overlay.name : 'line'));
const follow = (params: object) => open('crm/views/repairbill/baiduMap', {}, { params: { vBillNo: 'B1', ...params } });
const [start, fault] = [
  { lng: 117.120912, lat: 36.651234 },
  { lng: 116.987401, lat: 36.6211 },
];

/** The map looks where the technician is every 20 seconds. */
const period = 20000;
test('the technician sees the way, then himself on it', async () => {
  fake.fix = foundAt(117.05, 36.64);
  const page = await follow({ lngP1: '117.12091267', latP1: '36.65123456', lngP2: '116.987401', latP2: 36.6211 });
  expect([map.view.value, names()]).toEqual([{ fit: [start, fault] }, ['line', '出发点', '故障点']]);
  await page.wait(period);
  expect([map.view.value, names().at(-1)]).toEqual([{ at: { lng: 117.05, lat: 36.64 }, zoom: 16 }, '当前位置']);
  // Later places only move the map, so that the user's zoom stays. Without a newer place the last one stays.
  fake.fix = foundAt(117.01, 36.63);
  await page.wait(period);
  fake.fix = null;
  await page.wait(2 * period);
  expect([map.view.value, names().length]).toEqual([{ at: { lng: 117.01, lat: 36.63 } }, 4]);
  await page.tap('到达故障点');
  expect(fake.opened[0]).toMatchObject({
    id: 'crm/views/repairbill/repairmanagetab',
    params: { vBillNo: 'B1', vRepairStop: false, vMenuType: '02' },
  });
});

test.each([
  ['only the fault', { lngP1: 0, latP1: '0', lngP2: '116.987401', latP2: '36.6211' }, { at: fault, zoom: 16 }],
  ['only the start', { lngP1: '117.120912', latP1: '36.651234', lngP2: '', latP2: '' }, { at: start, zoom: 16 }],
  ["only the phone's place", {}, { at: { lng: 117.12, lat: 36.65 }, zoom: 16 }],
])('the map knows %s', async (_name, params, view) => {
  fake.fix = foundAt(117.12, 36.65);
  await follow(params);
  expect(map.view.value).toEqual(view);
});

const path = '/BillTest/RepairBillQueryDetailMap';
const route = (count: number) =>
  answered({
    vData: { vBillNo: 'B1', vCustName: '王师傅', vCustTel: '138', nRepairDistance: 38.1 },
    vDataList: Array.from({ length: count }, (_, at) => ({ vLon: `117.${at}`, vLat: '36' })),
  });
test('a bill shows the way of its rescue, or says why there is none', async () => {
  const show = (reply: object) =>
    open('crm/views/repairbill/rescueroute', { [path]: reply }, { params: { vBillNo: 'B1' } });
  let page = await show(route(5));
  expect(page.text).toContain('王师傅 / 138');
  expect(map.view.value).toEqual({
    fit: [
      { lng: 117, lat: 36 },
      { lng: 117.4, lat: 36 },
    ],
  });
  page = await show(route(1));
  expect(page.box).toBe('没有获取到救援路径');
  page = await show(refused('工单不存在'));
  expect(page.box).toBe('工单不存在');
  await page.tap('确定');
  fake.replies[path] = route(2);
  await page.tap('重新加载');
  expect([page.box, page.text]).toEqual(['', expect.stringContaining('38.1公里')]);
});
