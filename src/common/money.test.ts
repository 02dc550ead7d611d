import { expect, test } from 'vitest';
import { amountText, moneyConvert } from './money';

const { _formatRMB, _parseRMB } = moneyConvert();

test.each([
  [0.5, '伍角', '.5'],
  [0.05, '零角伍分', '.05'],
  ['10.50', '壹拾元伍角', '10.5'],
  [101, '壹佰零壹元整', '101'],
  [1010, '壹仟零壹拾元整', '1010'],
  [10.05, '壹拾元零角伍分', '10.05'],
  [100001, '壹拾万零壹元整', '100001'],
  [4508655.4, '肆佰伍拾万捌仟陆佰伍拾伍元肆角', '4508655.4'],
  [1e8, '壹亿元整', '100000000'],
  [1e8 + 1, '壹亿零壹元整', '100000001'],
  [1e8 + 1e4, '壹亿零壹万元整', '100010000'],
  [1e13 + 1e5, '壹拾万亿零壹拾万元整', '10000000100000'],
  ['9007199254740993', '玖仟零柒万壹仟玖佰玖拾贰亿伍仟肆佰柒拾肆万零玖佰玖拾叁元整', '9007199254740993'],
  ['', '零元整', ''],
  ['0.00', '零元整', ''],
  [12.345, '壹拾贰元叁角肆分', '12.34'],
  // Written, but not read back.
  [0.001, '零角零分', false],
  [1e12, '壹万亿元整', false],
  [1e12 + 1, '壹万亿零壹元整', false],
])('%s is %s', (amount, text, back) => {
  expect(_formatRMB(amount)).toBe(text);
  expect(_parseRMB(text)).toBe(back);
});

test('what is no amount is refused', () => {
  expect(['abc', '1.2.3', Number.NaN].map(_formatRMB)).toEqual([false, false, false]);
  const odd = ['零元伍角', '拾元整', '壹拾元', '伍角零分', '壹', '人民币壹仟元整'];
  expect(odd.map(_parseRMB)).toEqual(odd.map(() => false));
});

test.each([
  [398000, '¥398,000'],
  ['1250.5', '¥1,250.50'],
  ['999.', '¥999'],
  ['99999999999999.99', '¥99,999,999,999,999.99'],
  [0, '¥0'],
  ['', ''],
])('%s reads %s', (amount, text) => {
  expect(amountText(amount)).toBe(text);
});
