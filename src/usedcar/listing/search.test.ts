import { expect, test } from 'vitest';
import { boundsOf } from './search';

test.each([
  ['', '', ''],
  ['3', '3', '3'],
  ['1-3年', '1', '3'],
  ['5年以上', '5', ''],
  ['1年以内', '', '1'],
  ['10万公里以下', '', '10'],
  ['不限', '', ''],
])('%s is from "%s" to "%s"', (text, begin, end) => {
  expect(boundsOf(text)).toEqual([begin, end]);
});
