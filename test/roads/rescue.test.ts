import { expect, test } from 'vitest';
import { fault, page, road, screenOf, signInDealer } from './browser';

road();

const track = '/BillTest/UpdateOutBillStatus';
const boardId = 'crm/views/repairbill/board_outbill';
/** How many points the next piece of a rescue's track has, whether it arrives or not. */
const sent = async () => {
  const request = await page.waitForRequest((one) => one.url().includes(track));
  return JSON.parse(request.postData()!.slice('params='.length)).locationList.length;
};

test('each of many rescues has the whole board', async () => {
  await signInDealer();
  const cards = screenOf(boardId).locator('.rescue');
  await expect.poll(() => cards.count()).toBe(2);
  await page.locator(`iframe[title="${boardId}"]`).evaluate((board: HTMLIFrameElement, id) => {
    // The numbers of the practice service's bills lie 7 apart.
    const vBillNo = [0, 1, 2, 3, 4, 5].map((at) => `BX2026${310001 + at * 7}`).join();
    window.workbenchShell!.connect(board.contentWindow!).windows.fire(id, 'iframe_crm_showOutBill', { vBillNo });
  }, boardId);
  await expect.poll(() => cards.count()).toBe(6);
  expect(await cards.first().evaluate((card) => card.getBoundingClientRect().bottom <= innerHeight)).toBe(true);
});

test('a rescue is followed, though the line breaks and the app is killed', async () => {
  await fault({ path: track, cut: true });
  const [first] = await Promise.all([sent(), signInDealer()]);
  const board = screenOf(boardId);
  await board.getByText('救援中~~').waitFor();
  await expect.poll(() => board.locator('.rescue').count()).toBe(2);

  // The app begins by asking for its version. When the line breaks there, it offers the last sign-in's menu.
  await fault({ path: '/SysCommon/GetAppVersionInfo', cut: true });
  await page.reload();
  await fault({ path: track, times: 0 });
  const offline = screenOf('launch_dealer/views/login_dealer').getByRole('button', { name: '确定' });
  const [second] = await Promise.all([sent(), offline.click()]);
  // The point that did not get through is sent again, together with a new one.
  expect([first, second]).toEqual([1, 2]);
  await board.getByText('救援中~~').waitFor();
});
