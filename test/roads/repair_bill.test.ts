import { expect, test } from 'vitest';
import { closed, confirm, fault, openItem, page, road, screenOf, signInDealer } from './browser';

road();

const folder = 'crm/views/repairbill/';
const shell = () => screenOf(`${folder}repairmanagetab`);
const bill = () => screenOf(`${folder}workdetailshome`);
const go = (step: string) => shell().getByRole('button', { name: step }).click();
const choose = async (row: string, choice: string) => {
  await bill().getByText(row, { exact: true }).first().click();
  await bill().getByText(choice, { exact: true }).click();
};
/** Proves that the vehicle is there: its number is typed where the scanner would read it. */
async function identify() {
  const vin = await bill().locator('.row', { hasText: '底盘号' }).locator('.row-value').textContent();
  const scan = screenOf(`${folder}car_scan`);
  await scan.getByLabel('手工输入VIN码').fill(vin!);
  await scan.getByRole('button', { name: '确定' }).click();
}
/** The task list, once the after-sales service knows its user. */
async function openList() {
  const menu = await signInDealer();
  await screenOf(`${folder}board_outbill`).getByText('救援中~~').waitFor();
  return openItem(menu, '报修反馈', `${folder}repairfeedback`);
}
const billClosed = () => closed(`${folder}repairmanagetab`);
async function openBill(tab: string, number: string) {
  const tasks = screenOf(`${folder}repairfeedback`);
  await tasks.getByRole('tab', { name: tab }).click();
  await tasks.getByText(number).click();
}

test('one repair is accepted, given to a group and started, another one is completed', async () => {
  const tasks = await openList();
  await tasks.getByText('BX2026310183').click();
  await go('受理');
  await page.getByText('请选择故障部位！').waitFor();
  await choose('故障部位', '发动机');
  await choose('故障现象', '启动困难');
  await choose('装载货物', '普通货物');
  await go('受理');
  await confirm(page, '工单状态：已受理');
  // The service has heard it, but its answer gets lost.
  await fault({ path: '/BillTest/RepairBillStatusUpdate', lost: true, times: 1 });
  await go('到站确认');
  await identify();
  await confirm(page, '信息提交成功');
  await go('鉴定员受理');
  const groups = screenOf(`${folder}taskingselect`);
  await groups.getByText('底盘二组').click();
  await groups.getByRole('button', { name: '保存' }).click();
  await groups.getByRole('button', { name: '确定' }).click();
  await billClosed();

  await openBill('上传照片', 'BX2026310183');
  await go('维修开始');
  await confirm(page, '工单状态：维修开始');
  await shell().getByRole('button', { name: '上传照片' }).waitFor();
  await shell().getByRole('button', { name: '返回' }).click();
  await billClosed();

  await openBill('完成报修', 'BX2026310099');
  await go('维修完成');
  await identify();
  await confirm(bill(), '尚有未完成的支持申请');
  await confirm(page, '工单状态：维修完成');
  await tasks.getByText('BX2026310099').waitFor({ state: 'detached' });
});

test('a rescue departs and arrives', async () => {
  const tasks = await openList();
  await openBill('外出救援', 'BX2026310071');
  await go('救援出发');
  // As the questions say, "取消" goes on, here and at the arrival.
  await bill().getByRole('button', { name: '取消' }).click();
  await billClosed();
  await screenOf(`${folder}baiduMap`).getByRole('button', { name: '到达故障点' }).click();
  await go('救援到达');
  await identify();
  await bill().getByRole('button', { name: '取消' }).click();
  await confirm(bill(), '操作成功，退出当前页面？');
  await tasks.getByRole('tab', { name: '上传照片' }).click();
  await expect.poll(() => tasks.locator('.entry', { hasText: 'BX2026310071' }).textContent()).toContain('救援到达');
});
