import './board.css';
import type { Signal } from '@preact/signals';
import { ChevronDown, ChevronRight, type LucideIcon, TrendingDown, TrendingUp } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { type Figure, shown } from '../common/charts/numbers';
import { ForMappedUser } from '../common/mapped_user';
import { phone } from '../common/phone';
import { Icon, Page, Segments, TitleChoice, type Tone } from '../common/ui/pieces';
import { closeWindow } from '../common/windows';

const host = 'bi/views/home';
/** Back from a tab leaves the dashboards; a screen that was opened by itself just closes. */
const leave = () => closeWindow(phone.windows.params.parent_id === host ? host : undefined);

/** Something that the whole page is about: a month, a region, a product line. */
export interface Choice {
  name: string;
  value: string;
  /** Without it, there is nothing else to choose. */
  onTap?: () => unknown;
}
interface BoardProps {
  title: string;
  /** The title is a choice too, such as the company. */
  onTitle?: () => unknown;
  titleIcon?: LucideIcon;
  choices?: readonly Choice[];
  /** Beside the choices: a switch for the whole page. */
  side?: ComponentChildren;
  /** Tabs and the like, below the choices. */
  top?: ComponentChildren;
  right?: ComponentChildren;
  foot?: ComponentChildren;
  onBack?: () => void;
  children?: ComponentChildren;
}
/** A dashboard's page: the title and the choices stay in place while the figures scroll. */
export function Board({
  title,
  onTitle,
  titleIcon = ChevronDown,
  choices = [],
  side,
  top,
  right,
  foot,
  onBack = leave,
  children,
}: BoardProps) {
  const about = (choices.length > 0 || side) && (
    <div class="choices">
      {choices.map(({ name, value, onTap }) => (
        <button key={name} type="button" aria-label={`${name} ${value}`} onClick={onTap} disabled={!onTap}>
          <small>{name}</small>
          <b>{value || '-'}</b>
          {onTap && <Icon icon={ChevronDown} small />}
        </button>
      ))}
      {side}
    </div>
  );
  return (
    <Page
      onBack={onBack}
      right={right}
      foot={foot}
      title={
        onTitle ? (
          <TitleChoice onTap={onTitle} icon={titleIcon}>
            {title}
          </TitleChoice>
        ) : (
          title
        )
      }
      top={
        (about || top) && (
          <>
            {about}
            {top}
          </>
        )
      }
    >
      <ForMappedUser>{children}</ForMappedUser>
    </Page>
  );
}

/** "1" since January, "2" since the first of the month. */
export type Span = '1' | '2';
export const SpanSwitch = ({ span, onChange }: { span: Signal<Span>; onChange: () => void }) => (
  <Segments
    active={span}
    onChoose={onChange}
    tabs={[
      { key: '2', name: '月累' },
      { key: '1', name: '年累' },
    ]}
  />
);

interface BlockProps {
  title: string;
  /** Leads to what lies behind the figures. */
  onOpen?: () => unknown;
  note?: ComponentChildren;
  children: ComponentChildren;
}
/** One subject of a dashboard. */
export const Block = ({ title, onOpen, note, children }: BlockProps) => (
  <section class="card block">
    <div class="card-head">
      <h2>
        {onOpen ? (
          <button type="button" onClick={onOpen}>
            {title}
            <Icon icon={ChevronRight} small />
          </button>
        ) : (
          title
        )}
      </h2>
      {note && <small>{note}</small>}
    </div>
    {children}
  </section>
);
/** Two blocks, or two charts of one block, side by side. */
export const Pair = ({ children }: { children: ComponentChildren }) => <div class="pair">{children}</div>;

/** A figure in large digits; a long one in smaller ones, so that it stays in one piece. */
export const Large = ({ children }: { children: string | number }) => (
  <b class={String(children).length > 7 ? 'is-smaller' : undefined}>{children}</b>
);
/** The number that a block is about. */
export const Sum = ({ name, children }: { name: string; children: Figure }) => (
  <p class="sum">
    <Large>{shown(children)}</Large>
    <small>{name}</small>
  </p>
);

/** More is green, less is red; also for the cells of a table. */
export function changeKind(change: Figure): Tone | undefined {
  const amount = Number.parseFloat(String(change));
  return amount > 0 ? 'ok' : amount < 0 ? 'danger' : undefined;
}
/** Whether the service marks a progress as behind. */
export const isBehind = (flag: Figure) => Number(flag) === 1;

interface ChangeProps {
  name?: string;
  /** The number that decides between green and red, where the text shown doesn't tell. */
  by?: Figure;
  children: Figure;
}
/** How much more or less than before, such as 同比 and 环比, as it is to be read. */
export function Change({ name, by, children }: ChangeProps) {
  const kind = changeKind(by ?? children);
  return (
    <span class={`change ${kind ?? ''}`}>
      {name && <small>{name}</small>}
      {kind && <Icon icon={kind === 'ok' ? TrendingUp : TrendingDown} small />}
      {shown(children)}
    </span>
  );
}
