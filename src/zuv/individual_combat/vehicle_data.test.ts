import { expect, test } from 'vitest';
import { maskedOwner } from './vehicle_data';

test.each([
  ['LZGJ1234', '王建国', '13805312277', '1234 / 王建* / 138****2277'],
  ['ZGJ1234', '王', '0531-8899', 'ZGJ1234 / * / 0531-8899'],
  ['LZGJ1234', '', '8613805312277', '1234 / 861****312277'],
  ['LZGJ1234', undefined, undefined, '1234 /'],
])('%s of %s, %s', (chassisNum, ownerName, ownerPhone, shown) => {
  expect(maskedOwner({ chassisNum, ownerName, ownerPhone })).toBe(shown);
});
