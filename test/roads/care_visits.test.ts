import type { FrameLocator } from 'playwright-core';
import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { confirm, openScreen, road, screenOf, signInDealer, takePhoto } from './browser';

road({ withDevices: true });

const view = (name: string) => screenOf(`zor/views/customer_visit/${name}` as ScreenId);
const agree = (screen: string, text: string) => confirm(view(screen), text);
const tap = (name: string | RegExp, from: Pick<FrameLocator, 'getByRole'> = view('edit_customer_visit')) =>
  from.getByRole('button', { name }).click();
const choose = (name: string) => view('edit_customer_visit').getByRole('option', { name, exact: true }).click();

test('a customer is cared for: recorded, charged, confirmed, photographed, published, and taken back', async () => {
  await signInDealer();
  const form = view('edit_customer_visit');
  const list = await openScreen('zor/views/customer_visit/customer_visit_list');
  await list.getByRole('button', { name: '重点客户' }).first().click();
  // Of this plan's customers, only one is a member whose visit needs a code from a text message. An AA visit needs none,
  // nor does the big customer of level A.
  const customer = list
    .locator('.entry')
    .filter({ hasText: 'B级' })
    .filter({ hasText: '会员' })
    .filter({ hasNotText: 'AA' });
  const name = await customer.locator('strong').innerText();
  await tap('编辑', customer);

  await form.getByLabel('走访人电话').fill('13805312277');
  await form.getByLabel('现有车辆情况').fill('牵引车三台');
  await form.getByLabel('情况总结').fill('车辆出勤正常，司机反映油耗比去年低。');
  for (const vehicle of await form.locator('.uses button.row').all()) {
    await vehicle.click();
    await choose('正常使用');
  }
  await form.getByRole('switch').click();
  await tap('购车地区');
  await choose('山东省');
  await choose('济南市');
  await form.locator('.sheet').getByRole('button', { name: '确定' }).click();
  await form.getByLabel('购车人姓名').fill('王海');
  await form.getByLabel('购车人电话').fill('13805310000');
  await form.getByLabel('马力').fill('480');
  for (const [row, choice] of [
    ['购车人性别', '男'],
    ['品系', '岚川'],
    ['驾驶室', '高顶双卧'],
    ['驱动形式', '6×4'],
  ] as const) {
    await tap(new RegExp(`^${row}`));
    await choose(choice);
  }
  await form.getByLabel('意见或建议').fill('配件再快一些');
  await tap('增加明细');
  await form.getByLabel('数量').fill('2');
  await tap(/^发票项目/);
  await view('select_visit_bill').getByRole('radio', { name: '雨伞' }).click();
  await tap('确定', view('select_visit_bill'));
  // An umbrella costs ¥35.
  await form.getByText('合计 ¥70').waitFor();
  await tap('保存');
  await agree('edit_customer_visit', '保存拜访信息成功!');

  await tap(/^客户验证/);
  await agree('edit_customer_visit', '是否继续');
  const message = view('send_text_message');
  const phone = await message.getByText(/^1\d{10}$/).innerText();
  await tap('发送验证码', message);
  await message.getByText('秒后重发').waitFor();
  // The practice service's code is the end of the phone number.
  await message.getByPlaceholder('请输入').fill(phone.slice(-6));
  await tap('保存', message);
  await agree('send_text_message', '保存成功！');
  await form.getByText('已验证').waitFor();

  await tap(/^拜访照片/);
  await view('collect_visit_photo').getByRole('button', { name: '拍照', exact: true }).click();
  await takePhoto();
  // While the photo is being sent, no other can be taken.
  const retake = view('collect_visit_photo').getByRole('button', { name: '重新拍照' });
  await expect.poll(() => retake.isEnabled()).toBe(true);
  await tap('返回', view('collect_visit_photo'));

  await tap('发布');
  await agree('edit_customer_visit', '发布拜访信息成功!');
  await list.getByRole('tab', { name: '已拜访' }).click();
  await list.getByRole('button', { name: '重点客户' }).first().click();
  await tap('详情', list.locator('.entry').filter({ hasText: name }));
  const published = view('check_customer_visit');
  for (const text of ['雨伞', '山东省 济南市', '配件再快一些']) await published.getByText(text).waitFor();
  await tap('取消发布', published);
  await agree('check_customer_visit', '确认要取消发布么?');
  await agree('check_customer_visit', '取消发布成功');
  // Three visits are there from the start; the one that was taken back is the fourth.
  await expect.poll(() => list.getByRole('tab', { name: '拜访中' }).innerText()).toMatch(/^4/);
});
