import { expect, test } from 'vitest';
import { fault, page, road, screenOf, signInDealer } from './browser';

road();

const track = '/BillTest/UpdateOutBillStatus';
/** The points of the next piece of a rescue's track, whatever becomes of it. */
const sent = async () => {
  const request = await page.waitForRequest((one) => one.url().includes(track));
  return JSON.parse(request.postData()!.slice('params='.length)).locationList.length;
};

test('a rescue is followed, though the line breaks and the app is killed', async () => {
  await fault({ path: track, cut: true });
  const [first] = await Promise.all([sent(), signInDealer()]);
  const board = screenOf('crm/views/repairbill/board_outbill');
  await board.getByText('救援中~~').waitFor();
  await expect.poll(() => board.locator('.rescue').count()).toBe(2);

  await fault({ path: '/SysCommon/GetAppVersionInfo', cut: true });
  await page.reload();
  await fault({ path: track, times: 0 });
  const offline = screenOf('launch_dealer/views/login_dealer').getByRole('button', { name: '确定' });
  const [second] = await Promise.all([sent(), offline.click()]);
  expect([first, second]).toEqual([1, 2]);
  await board.getByText('救援中~~').waitFor();
});
