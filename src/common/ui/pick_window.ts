import { dayText } from '../dates';
import { phone } from '../phone';
import { suiCalendar } from './calendar';
import { entriesOf } from './entries';
import { suiPopNew } from './list_pop';

/**
 * A choice in a window of its own, over the tabs of the screen that asks. The answer goes to that screen as an event.
 */
export interface Picks {
  /** An entry of a list: its value and its label, and which list it was. */
  setAmountType: {
    amountType: string;
    amountTypeName: string;
    /** @outside Missing where regions were offered in place of a list that the picker doesn't know. */
    selectType?: string;
  };
  /** "yyyyMM", "yyyy-MM" and "yyyyMMdd"; a month stands for its first day. */
  setdate: { amountType: string; amountTypeName: string; amounttypeDate: string };
}

/** An entry: its value and its label. */
export interface PickItem {
  data_options: string;
  text: string;
}
export interface PickRequest<ListName extends string = string> {
  selectType: ListName;
  /** An empty object asks for the list that the picker has itself. */
  data: readonly PickItem[] | Record<string, never>;
  value?: string | number;
  /** @outside The label that is shown now. */
  name?: string;
  /** The window that gets the answer. */
  pageId: string;
}

const answer = <E extends keyof Picks>(pageId: string, event: E, detail: Picks[E]) =>
  phone.windows.fire(pageId, event, detail);

/** The lists that every picker has itself. */
export const usualLists: Record<'group_area' | 'header_salcompany', PickItem[]> = {
  group_area: ['东部', '西部'].map((text) => ({ data_options: text, text })),
  header_salcompany: ['全国', '岚川', '北屿', '轻卡'].map((text, at) => ({ data_options: String(at), text })),
};

/** Offers the request's list, or the picker's own of that kind. */
export function offerItems({ selectType, data, value, pageId }: PickRequest, own: Record<string, PickItem[]>): void {
  suiPopNew({
    title: '请选择',
    entries: entriesOf(Array.isArray(data) ? (data as PickItem[]) : own[selectType], 'data_options', 'text'),
    // Other windows may send the value as a number, or none.
    chosen: { code: String(value ?? '') },
    btn: '取消',
    isPage: true,
    callback: ({ code, text }) =>
      answer(pageId, 'setAmountType', { amountType: code, amountTypeName: text, selectType }),
  });
}

/** Offers the days or the months up to now. */
export async function offerDate(kind: 'day' | 'month', value: string, pageId: string): Promise<void> {
  const title = kind === 'day' ? '请选择日期' : '请选择月份';
  const date = await suiCalendar({ kind, title, value, max: dayText(), webview: true });
  if (!date) return;
  const day = date.replaceAll('-', '').padEnd(8, '01');
  answer(pageId, 'setdate', { amountType: day.slice(0, 6), amountTypeName: date.slice(0, 7), amounttypeDate: day });
}
