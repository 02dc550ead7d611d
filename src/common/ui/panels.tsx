import './panels.css';
import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { type TabOf, Tabs } from './pieces';

/** A long form in parts that lie side by side: a swipe or a tab brings the next one into sight. */
export function panels<K extends string>(tabs: readonly TabOf<K>[]) {
  const active = signal(tabs[0]!.key);
  let track: HTMLElement | null = null;
  /** The tab follows the parts, however they were moved. */
  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: { currentTarget: HTMLElement }) => {
    active.value = tabs[Math.round(scrollLeft / clientWidth)]?.key ?? active.value;
  };
  const show = (key: K) => {
    const left = tabs.findIndex((tab) => tab.key === key) * track!.clientWidth;
    track!.scrollTo({ left, behavior: 'smooth' });
  };
  return {
    show,
    Tabs: () => <Tabs tabs={tabs} active={active.value} onChoose={show} />,
    /** One child for each tab. */
    Parts: ({ children }: { children: ComponentChildren[] }) => (
      <div
        class="panels"
        onScroll={follow}
        ref={(element) => {
          track = element;
        }}
      >
        {children.map((part, at) => (
          <div key={at}>{part}</div>
        ))}
      </div>
    ),
  };
}
