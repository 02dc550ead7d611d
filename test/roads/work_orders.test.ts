import { expect, test } from 'vitest';
import { confirm, fault, openScreen, road, screenOf, signInDealer, takePhoto } from './browser';

road();

test('a call is answered, and its history tells so', async () => {
  await signInDealer();
  const orders = await openScreen('crm/views/workbill/orderlist_01');
  const first = orders.locator('.entry strong').first();
  const number = (await first.textContent())!;
  await first.click();
  const shell = screenOf('crm/views/workbill/ordertab');
  const form = screenOf('crm/views/workbill/orderdetails');
  await form.getByLabel('原因分析').fill('密封圈老化');
  await form.getByLabel('处理结果').fill('免费返修');
  await form.getByLabel('客户是否认可').fill('认可');
  await form.getByText('反馈状态').click();
  await form.getByText('处理中').click();
  await shell.getByRole('button', { name: '反馈' }).click();
  await confirm(form, '信息提交成功');
  await orders.getByText(number).waitFor({ state: 'detached' });

  const answered = await openScreen('crm/views/workbill/orderlist_02');
  await answered.getByText(number).click();
  await shell.getByRole('tab', { name: '历史记录' }).click();
  await screenOf('crm/views/workbill/historicalrecord').getByText('处理结果：免费返修').waitFor();
});

test('a station sends its photos for a review', async () => {
  await signInDealer();
  const station = await openScreen('crm/views/channel_information/service_station_information');
  const look = station.getByRole('button', { name: '服务站外观照片' });
  await look.click();
  await station.getByRole('button', { name: '添加照片' }).click();
  await takePhoto('牵引车');
  // Two photos were there before.
  await expect.poll(() => station.locator('.photo img').count()).toBe(3);
  await station.getByText('上传中').waitFor({ state: 'detached' });
  await station.getByRole('button', { name: '提交' }).click();
  await confirm(station, '是否确定提交？');
  await confirm(station, '信息提交成功');
  await look.getByText('待审核').waitFor();
});

test('a technician is registered, though his photo is refused at first', async () => {
  await signInDealer();
  const technicians = await openScreen('crm/views/channel_information/maintenance_technician');
  await technicians.getByRole('button', { name: '新增维修技师' }).click();
  const edit = screenOf('crm/views/channel_information/technician_edit');
  await edit.getByRole('button', { name: '照片1' }).click();
  await takePhoto('牵引车');
  await edit.getByLabel('姓名').fill('钱多多');
  await edit.getByText('请选择等级').click();
  await edit.getByText('zu认证专家').click();
  await edit.getByLabel('专长').fill('冷藏机组');
  await fault({ path: '/BillTest/UploadXLGPic', refuse: '照片没有收到', times: 1 });
  await edit.getByRole('button', { name: '提交' }).click();
  await confirm(edit, '照片没有收到');
  await edit.getByRole('button', { name: '提交' }).click();
  await confirm(edit, '提交成功！');
  await technicians.getByRole('tab', { name: '待审核' }).click();
  await expect.poll(() => technicians.getByText('钱多多').count()).toBe(1);
});
