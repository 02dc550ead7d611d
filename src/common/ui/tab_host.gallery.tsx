import { signal } from '@preact/signals';
import { BarChart3, Boxes, CalendarDays, ClipboardList, Truck, User, Wrench } from 'lucide-preact';
import { Page } from './pieces';
import type { States } from './states';
import { ChildArea, FootTabs, type TabHost } from './tab_host';

const tabs = [
  { key: 'a', name: '总览', icon: BarChart3 },
  { key: 'b', name: '品系分析', icon: Truck },
  { key: 'c', name: '经销商排名', icon: ClipboardList },
  { key: 'd', name: '库存', icon: Boxes },
  { key: 'e', name: '服务', icon: Wrench },
  { key: 'f', name: '日历', icon: CalendarDays },
  { key: 'g', name: '我的', icon: User },
];
const nothing = () => {};
/** The gallery has no windows, so the children's place stays empty. */
const state = (count: number, first: string) => () => {
  const active = signal(first);
  const host: TabHost<string> = {
    active,
    isMissing: signal(false),
    show(key) {
      active.value = key;
    },
    confirm: nothing,
    tell: nothing,
    hide: nothing,
    closeOthers: nothing,
    area: () => undefined,
  };
  return (
    <Page title="销售总览" foot={<FootTabs of={host} tabs={tabs.slice(0, count)} />}>
      <ChildArea of={host} />
    </Page>
  );
};

export default { 'three tabs': state(3, 'a'), 'more than fit': state(7, 'c') } satisfies States;
