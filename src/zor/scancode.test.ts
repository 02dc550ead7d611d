import { expect, test } from 'vitest';
import { show } from '../../test/driver';
import { done } from '../../test/phone';
import { useSettings } from '../common/settings';
import type { LogQuery } from './car_scan/services';
import { DealVehicleAfterScan, GetOperteLog, type Scan } from './scancode';
import { zorSettings } from './zor_app_settings';

useSettings(zorSettings);

const vin = 'LZU5B36D1T2103100';
const scan: Scan = { nOperatorID: '9501', vDealFlag: '3', vVin: vin, vOrgType: 'B10', vLon: 117, vLat: 36 };
const path = '/ScancodeAndCheck/DealVehicleAfterScan';

test.each([
  ['a short VIN', { vVin: vin.slice(1) }, 'VIN 格式不正确！'],
  ['a VIN of Chinese characters', { vVin: '车'.repeat(17) }, 'VIN 格式不正确！'],
  ['nobody', { nOperatorID: '' }, '丢失参数nOperatorID！'],
  ['no VIN', { vVin: ' ' }, '车辆VIN码为空，不能进行结算！'],
  ['no organisation', { vOrgType: '' }, '丢失vOrgType！'],
  ['no position', { vLat: undefined }, '请重新定位！'],
])('%s is refused before anything is sent', async (_, change, text) => {
  const page = await show(null, { [path]: done() });
  expect(await DealVehicleAfterScan({ ...scan, ...change })).toMatchObject({ ok: false, end: 'unsent', text });
  expect(page.sent(path)).toEqual([]);
});

test('a vehicle is checked against its fence unless its last scan said otherwise', async () => {
  const page = await show(null, { [path]: done() });
  await DealVehicleAfterScan({ ...scan, vVin: `${vin} ` });
  await DealVehicleAfterScan({ ...scan, isCheckEFence: '0' });
  expect(page.sent(path)).toMatchObject([
    { vVin: vin, isCheckEFence: '1', vStorageID: '' },
    { vVin: vin, isCheckEFence: '0' },
  ]);
});

const query: LogQuery = {
  vVin: '',
  nOperatorID: '1',
  dBegin: '2026-02-05',
  dEnd: '2026-03-05',
  vQueryType: '0',
  vStorageID: '3101',
  vDetailSign: '0',
};
test.each([
  ['a month', {}, ''],
  ['a day more than a month', { dEnd: '2026-03-06' }, '查询区间必须在一个月内！'],
  ['a month from 31 January, which ends in March', { dBegin: '2026-01-31', dEnd: '2026-03-03' }, ''],
  ['the days the wrong way round', { dBegin: '2026-03-06' }, '开始日期应不大于截止日期！'],
  ['no dates', { dBegin: '', dEnd: '' }, '请选择起始日期！'],
  ['no dates, but a VIN', { dBegin: '', dEnd: '', vVin: vin }, ''],
  ['no place', { vStorageID: '' }, '丢失参数vStorageID！'],
])('a search in the log, with %s: allowed, or refused with the reason', async (_, change, text) => {
  const page = await show(null, { '/ScancodeAndCheck/GetOperteLog': done(null, []) });
  const answer = await GetOperteLog({ ...query, ...change });
  expect(answer.ok ? '' : answer.text).toBe(text);
  // Only days in the wrong order are told in a toast.
  expect(page.toasts).toEqual(text.startsWith('开始') ? [text] : []);
});
