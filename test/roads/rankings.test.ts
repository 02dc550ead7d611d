import { expect, test } from 'vitest';
import { road, screenOf, signInAs } from './browser';

road();

test('from the ranking to a dealer: the same count and the same place', async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: '经营看板' }).click();
  await screenOf('bi/views/home').getByRole('tab', { name: '排名', exact: true }).click();
  const ranking = screenOf('bi/views/top100/home');
  // The first tap sorts the smallest counts to the top, the second one the largest.
  await ranking.getByRole('button', { name: 'STD数量' }).click();
  await ranking.getByRole('button', { name: 'STD数量' }).click();
  await ranking
    .getByRole('columnheader', { name: 'STD数量', exact: true })
    .and(ranking.locator('[aria-sort]'))
    .waitFor();
  await ranking.getByRole('searchbox').fill('泉城');
  await ranking.getByRole('searchbox').press('Enter');
  const row = ranking.getByRole('row', { name: /泉城/ });
  await expect.poll(() => ranking.locator('tbody tr').count()).toBe(1);
  const [, name, , count, rank] = await row.getByRole('cell').allInnerTexts();
  await row.getByRole('button').click();

  const dealer = screenOf('bi/views/top100/detail#dealer');
  await dealer.getByRole('heading', { name: name! }).waitFor();
  await dealer.getByText(`月累计 ${count}`, { exact: true }).waitFor();
  await expect.poll(() => dealer.locator('.rank dd').first().innerText()).toBe(rank);
  await dealer.getByRole('button', { name: '返回' }).click();
  await ranking.getByRole('tab', { name: '委改厂' }).click({ trial: true });
});
