import { expect, test } from 'vitest';
import type { Figure } from '../../common/charts/numbers';
import { track } from '../../common/charts/tips';
import { stockTip } from './overview';

const items = [track, '库存', '超期库存', '超长库龄库存'].map((seriesName) => ({ seriesName }));
const textOf = (html: string) =>
  html
    .replace(/<[^>]+>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();

test.each<[name: string, figures: Figure[], bases: Figure[], text: string]>([
  ['总库存', [100], [100], '总库存 库存 100 100%'],
  ['厂家库存', [60, 6], [100, 60], '厂家库存 库存 60 60% 超期库存 6 10%'],
  ['厂家库存', [0, ''], [100, 0], '厂家库存 库存 -- 0% 超期库存 -- --'],
  ['买断库存', [40, 4, 0], [0, 0, ''], '买断库存 库存 40 -- 超期库存 4 -- 超长库龄库存 0 --'],
])('tip of %s %o', (name, figures, bases, text) => {
  expect(textOf(stockTip(name, items, figures, bases))).toBe(text);
});
