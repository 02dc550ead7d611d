import { expect, test, vi } from 'vitest';
import { done, open } from '../../../../test/driver';
import { drawn, middleOf, shapeOf } from '../../e_fence/fence';

const record = {
  id: '7',
  fenceType: '0',
  center: '117.1,36.6',
  radius: '200.9',
};
test.each([
  ['a circle', {}, ['circle', 'marker'], 117.1],
  ['a polygon', { fenceType: '1', geofence: '[[117,36],["117.2",36],[117,36.3]]' }, ['polygon'], 117],
  ['a polygon that nobody can read', { fenceType: '1', geofence: '[[117' }, ['circle', 'marker'], 117.1],
  ['a polygon without corners or centre', { fenceType: '1', center: '' }, [], undefined],
])('a fence on the map: %s', (_, more, kinds, lng) => {
  const shape = shapeOf({ ...record, ...more });
  expect(shape.radius).toBe(200);
  expect(drawn(shape).map((overlay) => Object.keys(overlay)[0])).toEqual(kinds);
  expect(middleOf(shape)?.lng).toBe(lng);
});

const vehicle = (vShow: string, at: number) => ({
  vShow,
  vLng: 117.1,
  vLat: 36.6 + at / 1000,
  vVIN: `VIN${at}`,
  vLicence: `鲁A${at}`,
  vSeriesName: '岚川',
  dBuyTime: '2025-05-01',
});
const path = '/SysCommon/GetEfenceInfoForVehicle';
async function start(efenceInfo: object, shown: string[]) {
  const page = await open(
    'zor/views/e_fence/vehicle_location',
    {
      '/SysCommon/GetAllBranchList': done(null, [{ VBRANCHID: '1', VBRANCH: 'N1', DEALERCODE: 'D1' }]),
      [path]: done({ efenceInfo }, shown.map(vehicle)),
    },
    { params: { MenuParam: '{"vOprtType":"0"}' } },
  );
  // Waits until the map's own code is loaded.
  await vi.dynamicImportSettled();
  await page.wait();
  return page;
}

test.each([
  ['some', record, ['1', '1', '0', '1', ''], '当前显示3辆车', 3],
  ['none to show', record, ['0'], '当前显示0辆车', 0],
  ['none', record, [], '暂无车辆！', 0],
  ['no fence', { ...record, id: undefined }, ['1'], '暂未录入围栏！', 0],
])('vehicles around a fence: %s', async (_, efenceInfo, shown, text, count) => {
  const page = await start(efenceInfo, shown);
  expect(page.sent(path)).toEqual([{ serviceType: '0', networkCode: 'N1', loginCode: 'D1' }]);
  expect(page.text).toContain(text);
  expect(document.querySelectorAll('.vehicle-mark')).toHaveLength(count);
});

test('a tapped vehicle is described until the vehicles are read again', async () => {
  const page = await start(record, ['1', '1']);
  page.find('鲁A1', '.leaflet-marker-icon').click();
  await page.wait();
  expect(page.text).toContain('VIN1');
  await page.tap('刷新');
  expect(page.text).not.toContain('VIN1');
});
