/** What the dashboards speak of, once for all: measures, plans and product lines, by the codes of the services. */
import type { Signal } from '@preact/signals';
import { CalendarClock, ClipboardList, Handshake, Truck, Warehouse } from 'lucide-preact';
import { Icon, Tabs } from '../common/ui/pieces';
import type { Choice } from './board';
import { pickFrom } from './pickers';

export const measures = [
  { key: 'STD', name: 'STD', icon: Truck },
  { key: 'AAK', name: 'AAK', icon: Handshake },
  { key: 'ORD', name: '订单', icon: ClipboardList },
  { key: 'INV', name: '库存', icon: Warehouse },
  { key: 'PLA', name: '排产', icon: CalendarClock },
] as const;
export type Measure = (typeof measures)[number]['key'];
export type Sales = 'STD' | 'AAK';

/** Scheduling, and what is scheduled before there is an order. */
export const plans = { pc: '排产', ydd: '预订单' } as const;
export type Plan = keyof typeof plans;
interface MeasureTabsProps {
  active: Measure | Signal<Measure>;
  onChoose?: (measure: Measure) => void;
  /** Whether the last tab is called scheduling or pre-orders. */
  plan?: Plan;
}
export const MeasureTabs = ({ plan = 'pc', ...props }: MeasureTabsProps) => (
  <Tabs
    again
    tabs={measures.map(({ key, name, icon }) => ({
      key,
      name: (
        <>
          <Icon icon={icon} small />
          {key === 'PLA' ? plans[plan] : name}
        </>
      ),
    }))}
    {...props}
  />
);

/**
 * For the head of a `Board`. The picker answers with `setAmountType`.
 * @outside The plans are offered as "group_area", the name of the list of areas.
 */
export const planChoice = (plan: Plan): Choice => ({
  name: '类型',
  value: plans[plan],
  onTap: () =>
    pickFrom({
      selectType: 'group_area',
      name: plans[plan],
      value: plan,
      data: Object.entries(plans).map(([data_options, text]) => ({ data_options, text })),
    }),
});

export const lines = [
  { key: 'QY', name: '牵引' },
  { key: 'ZH', name: '载货' },
  { key: 'ZX', name: '自卸' },
  { key: 'ZY', name: '专用' },
] as const;
export type Line = (typeof lines)[number]['key'];
export const lineName = (code: string | undefined) => lines.find(({ key }) => key === code)?.name;
