import { h } from 'preact';
import { expect, test } from 'vitest';
import { show } from '../../../test/driver';
import { RangeRow, suiRange } from './range';

test.each([
  [50, 10, 30, '10-30万元', '10', '30'],
  [50, 0, 20, '20万元以下', '0', '20'],
  [50, 50, 20, '20万元以上', '20', ''],
  [50, 50, 50, '50万元以上', '50', ''],
  [50, 0, 0, '0万元', '0', '0'],
  [50, 25, 25, '25万元', '25', '25'],
  [50, 0, 50, '不限', '', ''],
  // The thumbs stand at whole percents.
  [600, 250, 600, '246万元以上', '246', ''],
])('of %i, %i and %i are %s', (max, low, high, text, begin, end) => {
  const range = suiRange({ max, unit: '万元' });
  range.set(low, high);
  expect(range.answer.value).toMatchObject({ text, begin, end });
});

test('thumbs are dragged by shares of the screen, and past each other', async () => {
  let moves = 0;
  const range = suiRange({ max: 50, unit: '万元', onMove: () => moves++ });
  const page = await show(h(RangeRow, { label: '价格', range }));
  const drag = async (name: string, share: number) => {
    const thumb = page.find(name);
    thumb.setPointerCapture = () => {};
    const send = (type: string, pageX: number) => {
      const event = new PointerEvent(type, { bubbles: true });
      Object.defineProperty(event, 'pageX', { value: pageX });
      thumb.dispatchEvent(event);
    };
    send('pointerdown', 100);
    send('pointermove', 100 + innerWidth * share);
    send('pointerup', 0);
    send('pointermove', 0);
    await page.wait();
  };
  await drag('价格二', -0.5);
  await drag('价格一', 0.4);
  await drag('价格一', 0.4);
  expect(page.text).toBe('价格25-40万元');
  await drag('价格一', 2);
  expect([page.text, moves]).toEqual(['价格25万元以上', 4]);
});
