/** What the figures count, as the screens call it to each other. */
export const measures = [
  { key: 'STD', name: 'STD' },
  { key: 'AAK', name: 'AAK' },
  { key: 'ORD', name: '订单' },
  { key: 'INV', name: '库存' },
  { key: 'PLA', name: '排产' },
] as const;
export type Measure = (typeof measures)[number]['key'];
export type Sales = 'STD' | 'AAK';

/** Scheduling, or pre-orders. */
export type Plan = 'pc' | 'ydd';

/** What an overview shows, as the screens behind its blocks get it. */
export interface Shown {
  /** "yyyy-MM" */
  vDate: string;
  vBusiOffce: string;
  vBusiOffceId: string;
  vTab: Measure;
}
