import { ArrowDown, ArrowUp } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { Icon, type Tone } from '../../common/ui/pieces';

/** A figure and its judgement: good is green and points up, bad is red and points down, whichever way the figure went. */
export const Mark = ({ kind, children }: { kind?: Tone; children: ComponentChildren }) => (
  <span class={`change ${kind ?? ''}`}>
    {children}
    {kind && <Icon icon={kind === 'ok' ? ArrowUp : ArrowDown} small />}
  </span>
);
