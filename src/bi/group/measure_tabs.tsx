import './line_tabs.css';
import { CalendarClock, ClipboardList, Handshake, Truck, Warehouse } from 'lucide-preact';
import { Icon, Tabs } from '../../common/ui/pieces';
import type { MeasureTab } from './selection';

const tabs = {
  STD: { text: 'STD', icon: Truck },
  AAK: { text: 'AAK', icon: Handshake },
  order: { text: '订单', icon: ClipboardList },
  stock: { text: '库存', icon: Warehouse },
  scheduling: { text: '排产', icon: CalendarClock },
};
export const isTab = (measure: unknown): measure is MeasureTab => Object.hasOwn(tabs, String(measure));

interface MeasureTabsProps {
  active: MeasureTab;
  onChoose: (tab: MeasureTab) => void;
}
/** A tab for each measure of a product line. */
export const MeasureTabs = ({ active, onChoose }: MeasureTabsProps) => (
  <div class="line-tabs">
    <Tabs
      active={active}
      onChoose={onChoose}
      tabs={Object.entries(tabs).map(([key, { text, icon }]) => ({
        key: key as MeasureTab,
        name: (
          <>
            <Icon icon={icon} small />
            {text}
          </>
        ),
      }))}
    />
  </div>
);
