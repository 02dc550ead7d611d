import { computed, signal } from '@preact/signals';
import type { LeadList } from './lead_list';
import type { Lead } from './services';

export type Ticks<L extends Lead> = ReturnType<typeof makeTicks<L>>;

/** The leads that the user has ticked. Those still there when the list looks again stay ticked, until `clear`. */
export function makeTicks<L extends Lead>(of: LeadList<L>, canTick: (lead: L) => boolean = () => true) {
  const ticked = signal<readonly string[]>([]);
  const isTicked = (lead: L) => ticked.value.includes(of.keyOf(lead));
  const open = computed(() => of.leads.value.filter(canTick));
  const leads = computed(() => open.value.filter(isTicked));
  const all = computed(() => open.value.length > 0 && leads.value.length === open.value.length);
  return {
    leads,
    all,
    clear() {
      ticked.value = [];
    },
    tickAll() {
      ticked.value = all.value ? [] : open.value.map(of.keyOf);
    },
    of: (lead: L) => ({
      on: isTicked(lead),
      locked: !canTick(lead),
      onTap() {
        const key = of.keyOf(lead);
        ticked.value = isTicked(lead) ? ticked.value.filter((other) => other !== key) : [...ticked.value, key];
      },
    }),
  };
}

export const TickAll = <L extends Lead>({ of, locked }: { of: Ticks<L>; locked?: boolean }) => (
  <label class="lead-all">
    <input type="checkbox" checked={of.all.value} disabled={locked} onChange={of.tickAll} />
    全选
    {of.leads.value.length > 0 && <small>已选{of.leads.value.length}条</small>}
  </label>
);
