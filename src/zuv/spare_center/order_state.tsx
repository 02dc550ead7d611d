import { signal } from '@preact/signals';
import { type Entry, fromDictionary } from '../../common/ui/entries';
import { Tag, type TagKind } from '../../common/ui/pieces';
import { waiting } from './order';
import type { Order } from './services';

const states = signal<Entry[]>([]);
/** Reads the names of the states. Without them orders have no tag, as in the list where all of them wait. */
export async function loadStates() {
  states.value = (await fromDictionary('CluberSysOrderState', undefined, 'silent', false)()) ?? [];
}

/** Waiting, accepted, sent out, done. Only the first code is certain. A state that is missing here has a plain tag. */
const kinds: Record<string, TagKind> = { [waiting]: 'waiting', 30: 'moving', 40: 'moving', 50: 'done' };
export function StateTag({ order_state = '' }: Order) {
  const name = states.value.find(({ code }) => code === order_state)?.text;
  return name ? <Tag kind={kinds[order_state]}>{name}</Tag> : null;
}
