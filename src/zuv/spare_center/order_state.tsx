import { signal } from '@preact/signals';
import { type Entry, fromDictionary } from '../../common/ui/entries';
import { Tag, type TagKind } from '../../common/ui/pieces';
import { waiting } from './order';
import type { Order } from './services';

const states = signal<Entry[]>([]);
/**
 * Gets the names of the states, without which an order has no tag; asked for with the orders, until they have come. Where
 * all orders wait, nobody asks.
 */
export async function loadStates() {
  states.value = (await fromDictionary('CluberSysOrderState', undefined, 'silent', false)()) ?? [];
}

/** Others are on their way, or over. */
const kinds: Record<string, TagKind> = { [waiting]: 'waiting', 30: 'moving', 40: 'moving', 50: 'done' };
export function StateTag({ order_state = '' }: Order) {
  const name = states.value.find(({ code }) => code === order_state)?.text;
  return name ? <Tag kind={kinds[order_state]}>{name}</Tag> : null;
}
