import { expect, test } from 'vitest';
import { open } from '../../../../test/driver';

const clue = (number: string) => ({
  VClew: number,
  VCusName: `客户${number}`,
  Vtel: '138',
  VFrom1: 'OFF',
  VFrom2: 'F1',
  VFrom3: 'F11',
  VFrom4: 'F1101',
  VFrom1Name: '线下',
  VFrom2Name: '外拓',
  VFrom3Name: '展厅',
  VFrom4Name: '到店',
});
const start = (paramClew: string) =>
  open('zuv/views/business_opportunity/select_clue', {}, { params: { clueList: [clue('X1'), clue('X2')], paramClew } });

test('the marked lead goes to the form', async () => {
  const screen = await start('X1');
  await screen.tap('线索2');
  await screen.tap('确定');
  expect(screen.phone.fired).toEqual([
    {
      id: 'zuv/views/business_opportunity/add_business_opportunity',
      event: 'selectClueFresh',
      detail: {
        vClew: 'X2',
        vCusName: '客户X2',
        vFrom1: 'OFF',
        vFrom2: 'F1',
        vFrom3: 'F11',
        vFrom4: 'F1101',
        vFrom1Name: '线下',
        vFrom2Name: '外拓',
        vFrom3Name: '展厅',
        vFrom4Name: '到店',
      },
    },
  ]);
  expect(screen.phone.closed).toHaveLength(1);
});

test('without a mark nothing is answered', async () => {
  const screen = await start('unknown');
  await screen.tap('确定');
  expect([screen.phone.fired, screen.phone.closed]).toEqual([[], []]);
});
