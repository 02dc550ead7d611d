import { signal } from '@preact/signals';
import { writing } from './layers';

const text = signal('');

/** One cover for the whole screen; whoever hides it hides it for all. */
export const showMask = (message = '正在加载中..') => {
  text.value = message;
};
export const hideMask = () => {
  text.value = '';
};
/** Covers the screen while something is under way. */
export function withMask<T>(work: Promise<T>, message?: string): Promise<T> {
  showMask(message);
  return work.finally(hideMask);
}

export const BusyMask = () =>
  text.value ? (
    <div class={writing.value ? 'busy' : 'busy is-reading'} role="status">
      <div class="busy-sign">
        <i class="spinner" />
        {text}
      </div>
    </div>
  ) : null;
