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

test('from the map to a zone, its measure and its dealers: one number all the way', async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: '经营看板' }).click();
  await screenOf('bi/views/home').getByRole('tab', { name: '八大战区' }).click();
  const entry = screenOf('bi/views/eight/home_first');
  const row = entry.getByRole('row', { name: /^西部战区/ });
  const sold = await row.getByRole('cell').nth(2).innerText();

  await entry.getByText('西部 →').click();
  const zone = screenOf('bi/views/eight/home');
  await zone.getByRole('heading', { name: '西部战区' }).waitFor();
  await zone.getByText(`累计 ${sold}`).waitFor();

  await zone.getByRole('button', { name: 'STD', exact: true }).click();
  await screenOf('bi/views/eight/detail_area').getByRole('button', { name: '经销商' }).click();
  const dealers = screenOf('bi/views/eight/detail_dealer');
  await dealers.getByText('没有更多数据了').waitFor();
  const counts = await dealers.locator('tbody tr td:nth-child(3)').allInnerTexts();
  expect(counts.reduce((all, count) => all + Number(count), 0)).toBe(Number(sold));
});

test('behind a block stand the same figures, also for one company', async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: '经营看板' }).click();
  const home = screenOf('bi/views/all/home');
  const details = screenOf('bi/views/all/detail_tab');
  const counts = (screen: ReturnType<typeof screenOf>) => async () => {
    const texts = await screen.locator('.facts span', { hasText: '累计' }).allTextContents();
    return texts.map((text) => Number(text.replace(/\D/g, '')));
  };
  await home.getByRole('button', { name: '年累' }).click();
  await expect.poll(async () => (await counts(home)())[0]).toBeGreaterThan(0);
  const [heavy, light] = await counts(home)();
  await home.getByRole('button', { name: 'STD' }).first().click();
  const nation = counts(screenOf('bi/views/all/detail_all_aak#detail_all_std'));
  await expect.poll(async () => (await nation()).slice(0, 2)).toEqual([heavy, light]);
  const [, , company] = await nation();

  await details.locator('.title-choice').click();
  await screenOf('bi/views/tool/all_select').getByRole('option', { name: '岚川' }).click();
  const lines = counts(screenOf('bi/views/all/detail_lc_aak#detail_lc_std'));
  await expect.poll(async () => (await lines()).reduce((all, one) => all + one, 0)).toBe(company);
  await details.getByRole('button', { name: '返回' }).click();
  await home.getByRole('button', { name: '年累' }).click({ trial: true });
});
