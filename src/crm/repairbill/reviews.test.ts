import { expect, test } from 'vitest';
import { type PaperKind, type Review, type ReviewState, type Side, stepsOf, writes } from './reviews';

test.each<[string, Side, PaperKind, Partial<Record<ReviewState, string>>]>([
  ['a station applies for a letter', '0', '01', { '': '01', '03': '01', '04': '01', '06': '01' }],
  ['a station applies for a sheet', '0', '02', { '': '01', '01': '01', '03': '01', '06': '01' }],
  ['the maker decides on what waits', '1', '01', { '01': '03 02', '04': '03 02' }],
])('%s', (_name, side, vType, offered) => {
  const states: ReviewState[] = ['', '01', '02', '03', '04', '05', '06'];
  const found = states.map((vStatus) => [vStatus, stepsOf(side, { vType, vStatus } as Review).join(' ')]);
  expect(Object.fromEntries(found.filter(([, steps]) => steps))).toEqual(offered);
  expect(states.filter((state) => writes(side, state))).toEqual(side === '1' ? ['01', '04'] : ['', '03', '06']);
});
