import { expect, test } from 'vitest';
import { done, open } from '../../../../test/driver';

test('a rating asks for its missing stars, goes out once it is whole, and leads to the scanner', async () => {
  const path = '/ScancodeAndCheck/WriteAppEvaluate';
  const params = { pageParam: { nOperatorID: '9501', vVin: 'LZU5B36D1T2103100' } };
  const page = await open('zor/views/car_scan_code/vehicle_appraise', { [path]: done() }, { params });
  // The later tap counts.
  await page.tap('服务态度 5星');
  await page.tap('服务态度 3星');
  await page.tap('提交评价');
  expect(page.box).toBe('请给出车况评价 ！');
  await page.tap('确定');
  for (const name of ['车况', '运输速度', '总体满意度']) await page.tap(`${name} 4星`);
  await page.type('评价', '准时送到');
  await page.tap('提交评价');
  expect(page.sent(path)).toEqual([
    {
      VVIN: 'LZU5B36D1T2103100',
      NOPRT: '9501',
      VEVALUATE: '准时送到',
      NSERVICEATTITUDE: 3,
      NCONDITION: 4,
      NTRANSPEED: 4,
      NSATISFACTION: 4,
    },
  ]);
  expect(page.box).toBe('感谢您的评价！');
  await page.tap('确定');
  expect(page.phone.opened).toMatchObject([{ id: 'zor/views/car_scan_code/car_scan_code' }]);
  expect(page.phone.closed).toHaveLength(1);
});
