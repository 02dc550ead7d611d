import { type ReadonlySignal, type Signal, useSignal } from '@preact/signals';
import { ChevronLeft, CloudOff, Inbox, type LucideIcon } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { closeWindow } from '../windows';
import { leaveLayer } from './layers';

export type Text = string | number | ReadonlySignal<string> | ReadonlySignal<number>;

interface PageProps {
  /** A page without one is a part of another screen, which has the title. */
  title?: ComponentChildren;
  /** What the arrow does once nothing lies over the page; without it the window closes. null: no arrow. */
  onBack?: (() => void) | null;
  left?: ComponentChildren;
  right?: ComponentChildren;
  /** Tabs or a search that stay under the title. */
  top?: ComponentChildren;
  /** Buttons that stay at the bottom. */
  foot?: ComponentChildren;
  children?: ComponentChildren;
}
/** A whole screen: its title bar, what scrolls, and what stays at the bottom. */
export const Page = ({ title, onBack, left, right, top, foot, children }: PageProps) => (
  <div class="page">
    {title !== undefined && (
      <header class="page-title">
        {left ??
          (onBack === null ? (
            <span />
          ) : (
            <IconButton icon={ChevronLeft} label="返回" onTap={() => leaveLayer() || (onBack ?? closeWindow)()} />
          ))}
        <h1>{title}</h1>
        {right ?? <span />}
      </header>
    )}
    {top && (
      <div class="page-top" ref={stepBack}>
        {top}
      </div>
    )}
    <main class="page-body">{children}</main>
    {foot && <footer class="page-foot">{foot}</footer>}
  </div>
);

/** Of several rows under the title only the last stays when the page scrolls: the search, as a rule, and tabs above it. */
function stepBack(top: HTMLElement | null) {
  if (!top) return;
  const watch = new ResizeObserver(() => {
    const last = top.lastElementChild as HTMLElement | null;
    const goes = [...top.children].some((row) => row !== last && !row.matches('.tabs, .panel-tabs'));
    top.style.setProperty('--away', `${goes && last ? last.offsetTop : 0}px`);
  });
  watch.observe(top);
  return () => watch.disconnect();
}

/** Long numbers, with what people say and type of them last or first: phones, VINs, bills, moments. */
const codes: [form: RegExp, look: string][] = [
  [/^(1\d\d)(\d{4})(\d{4})$/, 'is-phone'],
  [/^([A-HJ-NPR-Z\d]{9})([A-HJ-NPR-Z\d]{8})$/, 'is-long'],
  [/^([A-Z]+-?\d+)([\dA-Z]{5})$/, 'is-long'],
  [/^(\d{4}[-/])(\d\d[-/]\d\d \d\d:\d\d)(:\d\d)$/, 'is-moment'],
];
/** Sets such a number in parts for the eye; its text stays whole. Whatever else it is given stays as it is. */
export function Code({ children }: { children?: ComponentChildren }) {
  if (typeof children !== 'string' || children.length < 10) return <>{children}</>;
  for (const [form, look] of codes) {
    const [, ...parts] = form.exec(children) ?? [];
    if (parts.length)
      return (
        <span class={`code ${look}`}>
          {parts.map((part, at) => (
            <i key={at}>{part}</i>
          ))}
        </span>
      );
  }
  return <>{children}</>;
}

/** A name without the colon that some end in, for the eye: it stays in the text. */
export const nameOf = (name: Text) =>
  typeof name === 'string' && /[:：]$/.test(name) ? (
    <>
      {name.slice(0, -1)}
      <i class="colon">{name.at(-1)}</i>
    </>
  ) : (
    name
  );

export const Icon = ({ icon: Glyph, small }: { icon: LucideIcon; small?: boolean }) => (
  <Glyph class={small ? 'icon icon-small' : 'icon'} aria-hidden="true" />
);

export const IconButton = ({ icon, label, onTap, badge, on, disabled }: IconButtonProps) => (
  <button type="button" class="icon-button" aria-label={label} aria-pressed={on} onClick={onTap} disabled={disabled}>
    <Icon icon={icon} />
    {badge ? <Badge>{badge}</Badge> : null}
  </button>
);
interface IconButtonProps {
  icon: LucideIcon;
  label: string;
  onTap: () => void;
  badge?: string | number;
  /** What it stands for is in force, such as a filter. */
  on?: boolean;
  disabled?: boolean;
}

interface ButtonProps {
  /** While it runs, the button stays closed. */
  onTap: () => unknown;
  /** `faint`: it can be tapped, but is not expected to lead far. */
  kind?: 'main' | 'danger' | 'plain' | 'faint';
  small?: boolean;
  disabled?: boolean;
  children: ComponentChildren;
}
export function Button({ onTap, kind, small, disabled, children }: ButtonProps) {
  const running = useSignal(false);
  const tap = async () => {
    if (running.peek()) return;
    running.value = true;
    try {
      await onTap();
    } finally {
      running.value = false;
    }
  };
  return (
    <button
      type="button"
      class={`btn ${kind ? `btn-${kind}` : ''} ${small ? 'btn-small' : ''}`}
      disabled={disabled || running.value}
      onClick={tap}
    >
      {children}
    </button>
  );
}

export const Card = ({
  title,
  note,
  children,
}: {
  title?: Text;
  note?: ComponentChildren;
  children: ComponentChildren;
}) => (
  <section class="card">
    {(title || note) && (
      <div class="card-head">
        <h2>{title}</h2>
        {note !== undefined && <small>{note}</small>}
      </div>
    )}
    {children}
  </section>
);

interface RowProps {
  label: Text;
  required?: boolean;
  /** What is shown when there is no value yet. */
  hint?: string;
  /** Makes the row a button with an arrow. */
  onTap?: (event: { currentTarget: HTMLElement }) => void;
  disabled?: boolean;
  children?: ComponentChildren;
}
/** A name and a value; with `onTap`, something to choose. */
export function Row({ label, required, hint = '请选择', onTap, disabled, children }: RowProps) {
  const empty = children === undefined || children === null || children === '';
  const content = (
    <>
      <span class={`row-label ${required ? 'required' : ''}`}>{nameOf(label)}</span>
      <span class={`row-value ${empty ? 'is-empty' : ''}`}>{empty && onTap ? hint : <Code>{children}</Code>}</span>
      {onTap && <span class="row-more" />}
    </>
  );
  return onTap ? (
    <button type="button" class="row" onClick={onTap} disabled={disabled}>
      {content}
    </button>
  ) : (
    <div class="row is-fact">{content}</div>
  );
}

/** A longer text to read. There is no row without one. */
export const LongRow = ({ label, children }: { label: Text; children?: string }) =>
  children ? (
    <div class="row row-tall is-fact">
      <span class="row-label">{label}</span>
      <p>{children}</p>
    </div>
  ) : null;

/**
 * What a tag means: somebody must act; it is on its way; it has come to a good end; it was refused, is late or abnormal;
 * or it merely says so. Colour is a decision.
 */
export type TagKind = 'waiting' | 'moving' | 'done' | 'wrong' | 'fact';
export const Tag = ({ kind = 'fact', children }: { kind?: TagKind; children: ComponentChildren }) => (
  <span class={`tag tag-${kind}`}>{children}</span>
);
/** How a figure is coloured. */
export type Tone = 'ok' | 'warn' | 'danger' | 'plain';
/** How many wait for the user; `quiet`: how many are done, or lie with others. */
export const Badge = ({ quiet, children }: { quiet?: boolean; children: ComponentChildren }) => (
  <span class={quiet ? 'badge is-quiet' : 'badge'}>{children}</span>
);

interface EntryProps {
  title: ComponentChildren;
  tags?: ComponentChildren;
  onTap?: () => void;
  children?: ComponentChildren;
}
/** The tap was not for a button inside. */
function isOwn({ target, currentTarget }: MouseEvent): boolean {
  const inside = (target as Element).closest('a, button, input, label, summary');
  return !inside || inside.matches('.entry-open') || !(currentTarget as Element).contains(inside);
}
/**
 * One entry of a list: who or what it is, its tags, and below it the facts. Its title is the button that opens it; a tap
 * anywhere but on the buttons inside does the same.
 */
export const Entry = ({ title, tags, onTap, children }: EntryProps) => (
  <div class="entry" onClick={onTap && ((event) => isOwn(event) && onTap())}>
    <div class="entry-head">
      <strong>
        {onTap ? (
          <button type="button" class="entry-open">
            <Code>{title}</Code>
          </button>
        ) : (
          <Code>{title}</Code>
        )}
      </strong>
      {tags}
      {onTap && <span class="row-more" />}
    </div>
    {children}
  </div>
);
/** Facts in a line, each with its name. */
export const Facts = ({ of }: { of: Record<string, ComponentChildren> }) => (
  <div class="facts">
    {Object.entries(of).map(([name, value]) => (
      <span key={name}>
        {nameOf(name)}{' '}
        <b>
          <Code>{value}</Code>
        </b>
      </span>
    ))}
  </div>
);

export interface TabOf<K extends string> {
  key: K;
  name: ComponentChildren;
  /** Shown large above the name. */
  count?: string | number;
  /** It counts what is wrong: red, unless there is none. */
  bad?: boolean;
  disabled?: boolean;
}
interface TabsProps<K extends string> {
  tabs: readonly TabOf<K>[];
  /** As a signal, it takes what is chosen. */
  active: K | Signal<K>;
  onChoose?: (key: K) => void;
}
const nowOf = <K extends string>(active: K | Signal<K>) => (typeof active === 'string' ? active : active.value);
function choose<K extends string>(key: K, { active, onChoose }: TabsProps<K>) {
  if (typeof active !== 'string') {
    if (active.peek() === key) return;
    active.value = key;
  }
  onChoose?.(key);
}
/** A second tap leads back to the top, and asks again. */
function chooseTab<K extends string>(key: K, props: TabsProps<K>) {
  if (key !== nowOf(props.active)) return choose(key, props);
  scrollTo({ top: 0, behavior: 'smooth' });
  props.onChoose?.(key);
}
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
        onClick={() => chooseTab(key, props)}
      >
        {count !== undefined && <b class={bad ? (Number(count) ? 'is-bad' : 'is-none') : undefined}>{count}</b>}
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
        {count !== undefined && <b class={bad ? (Number(count) ? 'is-bad' : 'is-none') : undefined}> {count}</b>}
      </button>
    ))}
  </div>
);

export const Hint = ({ children }: { children: ComponentChildren }) => <p class="hint">{children}</p>;

/** In place of content that isn't there: still coming, none, or not to be had. */
export const Waiting = ({ children = '正在加载...' }: { children?: ComponentChildren }) => (
  <div class="instead" role="status">
    <i class="spinner" />
    <p>{children}</p>
  </div>
);
export const Empty = ({ icon = Inbox, children = '暂无数据' }: { icon?: LucideIcon; children?: ComponentChildren }) => (
  <div class="instead">
    <Icon icon={icon} />
    <p>{children}</p>
  </div>
);
export const Failed = ({ children, onRetry }: { children?: ComponentChildren; onRetry: () => unknown }) => (
  <div class="instead">
    <Icon icon={CloudOff} />
    <p>{children ?? '加载失败'}</p>
    <Button small onTap={onRetry}>
      重新加载
    </Button>
  </div>
);
