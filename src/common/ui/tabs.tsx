import type { Signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';

export interface TabOf<K extends string> {
  key: K;
  name: ComponentChildren;
  /** Shown large above the name; in `Segments`, small behind it. */
  count?: string | number;
  /** `count` is a number of problems: it is red unless it is 0. */
  bad?: boolean;
  /** Only for `Tabs`. */
  disabled?: boolean;
}
interface TabsProps<K extends string> {
  tabs: readonly TabOf<K>[];
  /** The open tab. If this is a signal, the user's choice is put into it. */
  active: K | Signal<K>;
  onChoose?: (key: K) => void;
  /** `onChoose` also runs when the user taps the tab that is open already. */
  again?: boolean;
}
const nowOf = <K extends string>(active: K | Signal<K>) => (typeof active === 'string' ? active : active.value);
function choose<K extends string>(key: K, { active, onChoose, again }: TabsProps<K>) {
  if (key === nowOf(active) && !again) return;
  if (typeof active !== 'string') active.value = key;
  onChoose?.(key);
}
function countLook(count: string | number, bad?: boolean) {
  if (!bad) return undefined;
  return Number(count) ? 'is-bad' : 'is-none';
}
/** Scrolls the tabs until this one is in the middle. */
const centre = (tab: HTMLElement | null) =>
  tab?.parentElement?.scrollTo({ left: tab.offsetLeft - (tab.parentElement.clientWidth - tab.offsetWidth) / 2 });
export const Tabs = <K extends string>(props: TabsProps<K>) => (
  <div class="tabs" role="tablist">
    {props.tabs.map(({ key, name, count, bad, disabled }) => (
      <button
        key={key}
        type="button"
        role="tab"
        aria-selected={key === nowOf(props.active)}
        disabled={disabled}
        ref={key === nowOf(props.active) ? centre : null}
        onClick={() => choose(key, props)}
      >
        {count !== undefined && <b class={countLook(count, bad)}>{count}</b>}
        {name}
      </button>
    ))}
  </div>
);
/** A choice between a few ways to see the same thing. */
export const Segments = <K extends string>(props: TabsProps<K>) => (
  <div class="segments">
    {props.tabs.map(({ key, name, count, bad }) => (
      <button key={key} type="button" aria-pressed={key === nowOf(props.active)} onClick={() => choose(key, props)}>
        {name}
        {count !== undefined && <b class={countLook(count, bad)}> {count}</b>}
      </button>
    ))}
  </div>
);
