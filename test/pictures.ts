import { vi } from 'vitest';

/** The tests' browser reads no pictures: from now on each loads, and is of this size. */
export function picturesMeasure(width: number, height: number): void {
  const picture = HTMLImageElement.prototype;
  vi.spyOn(picture, 'width', 'get').mockReturnValue(width);
  vi.spyOn(picture, 'height', 'get').mockReturnValue(height);
  vi.spyOn(picture, 'src', 'set').mockImplementation(function (this: HTMLImageElement) {
    setTimeout(() => this.onload?.(new Event('load')));
  });
}
