import { expect, test } from 'vitest';
import { road, screenOf, signInAs } from './browser';

road();

test('the country is the sum of its companies, and back leaves all tabs', async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: '经营看板' }).click();
  const home = screenOf('bi/views/all/home');
  const picker = screenOf('bi/views/tool/all_select');
  const sold = async () => {
    const texts = await home.locator('.facts span', { hasText: '累计' }).allTextContents();
    return texts.map((text) => Number(text.replace(/\D/g, '')));
  };
  /** What stands there once it has changed. */
  const after = async (change: () => Promise<void>) => {
    const before = String(await sold());
    await change();
    await expect.poll(async () => [String(await sold()) !== before, (await sold())[0]! > 0]).toEqual([true, true]);
    return sold();
  };
  await expect.poll(sold).toHaveLength(2);

  const [heavy, light] = await after(async () => {
    await home.getByRole('button', { name: '当前年月' }).click();
    await picker.getByRole('button', { name: '向前' }).click();
    await picker.getByRole('button', { name: /-05$/ }).click();
  });
  const companies: number[] = [];
  for (const name of ['岚川', '北屿', '轻卡']) {
    const [count] = await after(async () => {
      await home.locator('.title-choice').click();
      await picker.getByRole('option', { name }).click();
    });
    companies.push(count!);
  }
  expect([companies[0]! + companies[1]!, companies[2]]).toEqual([heavy, light]);

  await home.getByRole('button', { name: '返回' }).click();
  await main.getByRole('button', { name: '经营看板' }).click({ trial: true });
});

test('what a company sells is the sum of its product lines, and each leads to its details', async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: '经营看板' }).click();
  const tabs = screenOf('bi/views/home');
  const total = async (screen: ReturnType<typeof screenOf>) => {
    const texts = await screen.locator('.facts:visible').getByText(/累计/).allTextContents();
    return texts.map((text) => Number(text.replace(/\D/g, '')));
  };
  const nation = screenOf('bi/views/all/home');
  await expect.poll(async () => (await total(nation)).length).toBe(2);
  const [heavy, light] = await total(nation);

  await tabs.getByRole('tab', { name: '品系分析' }).click();
  const lines = screenOf('bi/views/group/home');
  let sum = 0;
  let before = '';
  for (const name of ['牵引', '载货', '自卸', '专用']) {
    await lines.getByRole('tab', { name }).click();
    await expect
      .poll(async () => [(await total(lines)).length, String(await total(lines)) !== before])
      .toEqual([2, true]);
    before = String(await total(lines));
    sum += (await total(lines))[0]!;
  }
  expect(sum).toBe(heavy! + light!);

  await lines.getByRole('button', { name: 'STD' }).click();
  await screenOf('bi/views/group/detail_tab').getByRole('heading', { name: '专用-全国' }).waitFor();
});
