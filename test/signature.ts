import { vi } from 'vitest';

/** The tests' browser has no canvas: this one takes every line and shows none. */
const paper = new Proxy({}, { get: () => () => {}, set: () => true });
vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(paper as never);

/** Draws a line on the signature area, as a finger does. */
export function draw(...line: [x: number, y: number][]): void {
  const canvas = document.querySelector('.signature canvas')!;
  const touch = (type: string, [clientX, clientY]: [number, number], buttons = 1) =>
    canvas.dispatchEvent(new PointerEvent(type, { clientX, clientY, buttons, pointerId: 1, bubbles: true }));
  touch('pointerdown', line[0]!);
  for (const point of line.slice(1)) touch('pointermove', point);
  touch('pointerup', line.at(-1)!, 0);
}
