import { test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { closed, confirm, openItem, openScreen, road, screenOf, signInAs, takePhoto } from './browser';

road({ withDevices: true });

const view = (name: string) => screenOf(`zor/views/customer_management/${name}` as ScreenId);
const agree = (text: string) => confirm(view('editVisit'), text);

test('a dealer visits a key account, and the office passes it', async () => {
  const dealer = await signInAs('dealer');
  const list = await openItem(dealer, '大客户', 'zor/views/customer_management/customer_visit_list');
  await list.getByRole('button', { name: '查询' }).click();
  const first = list.locator('.entry').first();
  const customer = await first.locator('strong').innerText();
  await first.click();

  const form = view('editVisit');
  await form.getByLabel('拜访对象').fill('王海');
  await form.getByLabel('对象职位').fill('采购总监');
  await form.getByLabel('拜访目的').fill('了解年度购车计划');
  await form.getByLabel('拜访记录').fill('计划更换三十台牵引车');
  for (const item of ['客户门头', '面谈合影']) {
    const card = form.locator('.card').filter({ has: form.getByRole('heading', { name: item }) });
    await card.getByRole('button', { name: '添加照片' }).click();
    await takePhoto();
    await card.locator('.photo-drop').waitFor();
    // The phone is in another city than the customer, so the screen asks for a reason.
    await card.getByLabel('超出范围说明').fill('客户在工地');
  }
  await form.getByRole('button', { name: '提交' }).click();
  await agree('是否确认提交？');
  await agree('提交拜访记录成功！');
  await closed('zor/views/customer_management/editVisit');

  await signInAs('maker');
  const reviews = await openScreen('zor/views/customer_management/visit_audit_list');
  await reviews.getByText(customer).first().click();
  await form.getByText('计划更换三十台牵引车').waitFor();
  await form.getByLabel('审核意见').fill('同意');
  await form.getByRole('button', { name: '通过' }).click();
  await agree('是否确认通过？');
  await form.getByText('审核拜访记录成功！').waitFor();
});
