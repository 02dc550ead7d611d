import { expect, test } from 'vitest';
import { ensureLen } from './device_record';

test.each([
  ['a'.repeat(150), 100],
  ['中'.repeat(50), 50],
  [`${'a'.repeat(99)}中`, 99],
])('a text for the services keeps to 100 units: %s', (text, kept) => {
  expect(ensureLen(text)).toBe(text.slice(0, kept));
});
