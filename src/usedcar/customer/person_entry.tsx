import './person_entry.css';
import { type LucideIcon, UserRound } from 'lucide-preact';
import type { ComponentChildren, ComponentProps } from 'preact';
import { Entry, Icon } from '../../common/ui/pieces';

interface PersonEntryProps extends Omit<ComponentProps<typeof Entry>, 'title'> {
  name: string;
}
export const PersonEntry = ({ name, ...entry }: PersonEntryProps) => (
  <Entry
    {...entry}
    title={
      <>
        <Icon icon={UserRound} small /> {name}
      </>
    }
  />
);

interface FactButtonProps {
  icon: LucideIcon;
  onTap: () => void;
  children: ComponentChildren;
}
/** Something to do among the facts of an entry. It looks like a phone number that can be tapped. */
export const FactButton = ({ icon, onTap, children }: FactButtonProps) => (
  <button type="button" class="tel fact-button" onClick={onTap}>
    <Icon icon={icon} small /> {children}
  </button>
);
