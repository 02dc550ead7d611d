import './filter_bar.css';
import type { Signal } from '@preact/signals';
import { ChevronDown } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { phone } from '../../common/phone';
import { Icon } from '../../common/ui/pieces';

interface FilterTab<K extends string> {
  key: K;
  name: string;
  /** This filter narrows the list at the moment. */
  isSet: boolean;
}
interface FilterBarProps<K extends string> {
  tabs: FilterTab<K>[];
  /** The filter whose panel is open. */
  open: Signal<K | null>;
  onTap: (key: K) => unknown;
  /** A tap beside the panel, and the back key. */
  onCancel: () => void;
  panel: ComponentChildren;
}
/** Filters in a row, each with a panel that drops down over the list. */
export const FilterBar = <K extends string>({ tabs, open, onTap, onCancel, panel }: FilterBarProps<K>) => (
  <>
    {open.value && <Cover onTap={onCancel} />}
    <div class="filter-bar">
      {tabs.map(({ key, name, isSet }) => (
        <button
          key={key}
          type="button"
          class={isSet ? 'is-set' : ''}
          aria-expanded={open.value === key}
          onClick={() => onTap(key)}
        >
          {name}
          <Icon icon={ChevronDown} small />
        </button>
      ))}
      {/* As a layer, the panel lets no double tap through to the list that it uncovers when it closes. */}
      {open.value && <div class="layer filter-panel">{panel}</div>}
    </div>
  </>
);

const Cover = ({ onTap }: { onTap: () => void }) => {
  useEffect(() => phone.windows.onBack(onTap), []);
  return <div class="filter-cover" onClick={onTap} />;
};
