import { expect, test } from 'vitest';
import { nextSort, type Sorted, sortRows } from './sort';

test('three taps on a head: up, down, as it came; another head begins anew; some begin with down', () => {
  let sorted: Sorted | undefined;
  const ways = ['a', 'a', 'a', 'a', 'b'].map((key) => {
    sorted = nextSort(sorted, key);
    return sorted && `${sorted.key} ${sorted.way}`;
  });
  expect(ways).toEqual(['a asc', 'a desc', undefined, 'a asc', 'b asc']);
  expect(nextSort({ key: 'a', way: 'desc' }, 'a', 'desc')).toEqual({ key: 'a', way: 'asc' });
});

test.each([
  ['numbers by what they begin with, none as 0', ['10%', '', '9%', '-3'], ['-3', '', '9%', '10%']],
  ['names in Chinese order', ['西安', '济南', '郑州', '保定'], ['保定', '济南', '西安', '郑州']],
])('%s', (_name, given, sorted) => {
  const rows = given.map((value) => ({ value }));
  const values = (way: Sorted['way']) => sortRows(rows, { key: 'value', way }).map(({ value }) => value);
  expect([values('asc'), values('desc')]).toEqual([sorted, sorted.toReversed()]);
});
