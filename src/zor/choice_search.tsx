import './choice_search.css';
import { ChevronDown } from 'lucide-preact';
import type { ComponentProps } from 'preact';
import { Icon, SearchRow } from '../common/ui/pieces';

interface Props extends ComponentProps<typeof SearchRow> {
  /** What is chosen before the search, such as the city to search in, and what that is called. */
  chosen: string;
  name: string;
  onChoose: () => unknown;
}
/** A search with a choice in front of it. */
export const ChoiceSearch = ({ chosen, name, onChoose, ...search }: Props) => (
  <div class="choice-search">
    <button type="button" aria-label={`${name} ${chosen}`} onClick={onChoose}>
      {chosen || name} <Icon icon={ChevronDown} small />
    </button>
    <SearchRow {...search} />
  </div>
);
