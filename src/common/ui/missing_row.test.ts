import { h } from 'preact';
import { expect, test } from 'vitest';
import { show } from '../../../test/driver';
import type { Check } from '../checks';
import { showMissing } from './missing_row';
import { Card, Row } from './pieces';

const row = (label: string, value?: string) => h(Row, { label, onTap: () => {} }, value);
const card = (title: string, ...rows: ReturnType<typeof row>[]) => h(Card, { title, children: rows });

test.each<[string, Check, marked: number]>([
  ['its label stands in the text', [true, '请选择活动日期'], 0],
  ['of several the one in the card that is named too', [true, '请维护油泵的原因'], 1],
  ['else the first that is blank', [true, '请选择原因'], 2],
  ['the check names it', [true, '请补充', '说明'], 3],
])('the row that a refused check is about: %s', async (_case, check, marked) => {
  const cards = [card('油泵', row('原因', '客户不同意')), card('支架', row('原因'), row('说明'))];
  await show(h('div', null, row('活动日期'), cards));
  showMissing(check);
  const rows = [...document.querySelectorAll('.row')];
  expect(rows.findIndex(({ className }) => className.includes('is-missing'))).toBe(marked);
});
