import { expect, test } from 'vitest';
import { done, open } from '../../../test/driver';

test('the old menu counts from the first of the month and opens a lone item at once', async () => {
  const delivery = {
    nodename: '发运',
    nodecode: 'COMAPP-CJ-004',
    vpageurl: '../../zor/views/page.html',
    // A background item: this menu shows these too.
    vmenutype: '2',
  };
  const replies = {
    '/SysCommon/GetMessageCount': done({ nCount: 150 }),
    '/TrackingDelivery/GetVehicleState': done({ COUNTYC: 1, COUNTCQ: 2, COUNTZT: 3 }),
  };
  const page = await open('launch_mfrs/views/main_page_mfrs', replies, {
    now: '2026-03-05T08:00:00',
    records: { UserInfo_ZOR: { userinfo: { userid: '601' } } },
    params: { menulist: [{ menusub: [delivery] }] },
  });
  expect(page.find('消息').textContent).toBe('150');
  expect(page.sent('/TrackingDelivery/GetVehicleState')).toMatchObject([{ vBeginDate: '2026-03-01' }]);
  await page.tap('在途3');
  const [alone, counted] = page.phone.opened;
  expect([alone?.params.cartype, counted?.params.cartype]).toEqual([undefined, '2']);
});
