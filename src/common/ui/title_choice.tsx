import { ChevronDown, type LucideIcon } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { Icon } from './basics';

/** A page's title that opens a choice. */
export const TitleChoice = ({ onTap, label, icon = ChevronDown, children }: TitleChoiceProps) => (
  <button type="button" class="title-choice" aria-label={label} onClick={onTap}>
    <span>{children}</span>
    <Icon icon={icon} small />
  </button>
);
interface TitleChoiceProps {
  onTap: () => void;
  label?: string;
  icon?: LucideIcon;
  children: ComponentChildren;
}
