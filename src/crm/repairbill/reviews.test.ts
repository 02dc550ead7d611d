import { expect, test } from 'vitest';
import { type PaperKind, type Review, type ReviewState, type Side, stepsOf, writes } from './reviews';

/** The steps that are offered, by the state of the review. */
type Steps = Partial<Record<ReviewState, string>>;
test.each<[string, Side, PaperKind, steps: Steps, writable: ReviewState[]]>([
  ['a station applies for a letter', '0', '01', { '': '01', '03': '01', '04': '01', '06': '01' }, ['', '03', '06']],
  [
    'a station applies for a sheet, also when its letter is approved',
    '0',
    '02',
    { '': '01', '01': '01', '02': '01', '03': '01', '06': '01' },
    ['', '02', '03', '06'],
  ],
  ['the maker decides on what waits', '1', '01', { '01': '03 02', '04': '03 02' }, ['01', '04']],
])('%s', (_name, side, vType, offered, writable) => {
  const states: ReviewState[] = ['', '01', '02', '03', '04', '05', '06'];
  const reviews = states.map((vStatus): Review => ({ vType, vStatus }));
  const found = reviews.map((review) => [review.vStatus, stepsOf(side, review).join(' ')]);
  expect(Object.fromEntries(found.filter(([, steps]) => steps))).toEqual(offered);
  expect(reviews.filter((review) => writes(side, review)).map(({ vStatus }) => vStatus)).toEqual(writable);
});
