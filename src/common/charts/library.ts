import { signal } from '@preact/signals';

/** The chart library comes after the screen's first picture, while its first request is under way. */
export const library = signal<typeof import('./echarts') | 'failed' | undefined>(undefined);

export async function loadLibrary() {
  library.value = undefined;
  library.value = await import('./echarts').catch(() => 'failed' as const);
}
loadLibrary();

export const chartIn = (area: HTMLElement | null) =>
  typeof library.value === 'object' && area ? library.value.getInstanceByDom(area) : undefined;
