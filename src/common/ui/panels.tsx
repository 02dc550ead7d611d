import './panels.css';
import { type ReadonlySignal, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { type TabOf, Tabs } from './pieces';

/**
 * A long form in parts that lie side by side: a swipe or a tab brings the next one into sight. While `held` is true the
 * first part stays in front.
 */
export function panels<K extends string>(tabs: readonly TabOf<K>[], held: ReadonlySignal<boolean> = signal(false)) {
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
    Tabs: () => (
      <div class="panel-tabs" inert={held.value}>
        <Tabs tabs={tabs} active={active.value} onChoose={show} />
      </div>
    ),
    /** One child for each tab. */
    Parts: ({ children }: { children: ComponentChildren[] }) => (
      <div
        class="panels fits"
        onScroll={follow}
        ref={(element) => {
          track = element;
        }}
      >
        {children.map((part, at) => (
          <div key={at} inert={at > 0 && held.value}>
            {part}
          </div>
        ))}
      </div>
    ),
  };
}
