import type { ComponentChildren } from 'preact';
import type { Text } from './basics';

/** Phone numbers, VINs, bills and times, split where people pause, or where the part begins that they say and type. */
const codes: [form: RegExp, look: string][] = [
  [/^(1\d\d)(\d{4})(\d{4})$/, 'is-phone'],
  [/^([A-HJ-NPR-Z\d]{9})([A-HJ-NPR-Z\d]{8})$/, 'is-long'],
  [/^([A-Z]+-?\d+)([\dA-Z]{5})$/, 'is-long'],
  [/^(\d{4}[-/])(\d\d[-/]\d\d \d\d:\d\d)(:\d\d)$/, 'is-moment'],
];
/**
 * Shows such a number in groups; the text itself gets no blanks. Anything else is shown as it is, and so are short
 * numbers, which are easily read in one piece.
 */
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

/** Hides the colon that some names end in. It stays in the text. */
export const hideColon = (name: Text) =>
  typeof name === 'string' && /[:：]$/.test(name) ? (
    <>
      {name.slice(0, -1)}
      <i class="colon">{name.at(-1)}</i>
    </>
  ) : (
    name
  );

interface RowProps {
  label: Text;
  required?: boolean;
  /** What is shown when there is no value yet. */
  hint?: string;
  /** Makes the row a button with an arrow. */
  onTap?: (event: { currentTarget: HTMLElement }) => void;
  children?: ComponentChildren;
}
/** A name and a value; with `onTap`, something to choose. */
export function Row({ label, required, hint = '请选择', onTap, children }: RowProps) {
  const empty = children === undefined || children === null || children === '';
  const content = (
    <>
      <span class={`row-label ${required ? 'required' : ''}`}>{hideColon(label)}</span>
      <span class={`row-value ${empty ? 'is-empty' : ''}`}>{empty && onTap ? hint : <Code>{children}</Code>}</span>
      {onTap && <span class="row-more" />}
    </>
  );
  return onTap ? (
    <button type="button" class="row" onClick={onTap}>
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
 * What a tag means, which decides on its colour. `waiting`: somebody must act; `moving`: it is on its way; `done`: it
 * has come to a good end; `wrong`: it was refused, is late or abnormal; `fact`: none of these.
 */
export type TagKind = 'waiting' | 'moving' | 'done' | 'wrong' | 'fact';
export const Tag = ({ kind = 'fact', children }: { kind?: TagKind; children: ComponentChildren }) => (
  <span class={`tag tag-${kind}`}>{children}</span>
);
/** How a figure is coloured. */
export type Tone = 'ok' | 'warn' | 'danger';

interface EntryProps {
  title: ComponentChildren;
  tags?: ComponentChildren;
  onTap?: () => void;
  children?: ComponentChildren;
}
/** Whether a tap was meant for the entry itself, not for a button inside it. */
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
/** Facts in a line, each with its name. One that its service leaves out takes no room; an empty text keeps its place. */
export const Facts = ({ of }: { of: Record<string, ComponentChildren> }) => (
  <div class="facts">
    {Object.entries(of).map(
      ([name, value]) =>
        value !== undefined && (
          <span key={name}>
            {hideColon(name)}{' '}
            <b>
              <Code>{value}</Code>
            </b>
          </span>
        ),
    )}
  </div>
);

export const Hint = ({ children }: { children: ComponentChildren }) => <p class="hint">{children}</p>;
