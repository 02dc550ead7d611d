import './swipe_row.css';
import type { ComponentChildren } from 'preact';

interface SwipeRowProps {
  onDelete: () => unknown;
  children: ComponentChildren;
}
/** The row whose button is in sight. */
let open: HTMLElement | null = null;
const slide = (row: HTMLElement, left: number) => row.scrollTo({ left, behavior: 'smooth' });

/**
 * A row of a list with a button to delete it behind its right edge. Swiping, a long press and the Tab key bring the
 * button out; then the next tap on any row only puts it back.
 */
export const SwipeRow = ({ onDelete, children }: SwipeRowProps) => (
  <div
    class="swipe"
    onScroll={({ currentTarget: row }) => {
      const out = row.scrollLeft > 20;
      if (out && open !== row) {
        if (open) slide(open, 0);
        open = row;
      } else if (!out && open === row) open = null;
    }}
    onContextMenu={(event) => {
      event.preventDefault();
      slide(event.currentTarget, event.currentTarget.scrollWidth);
    }}
    onClickCapture={(event) => {
      if (!open?.isConnected || (event.target as Element).closest('.swipe > button')) return;
      event.stopPropagation();
      event.preventDefault();
      slide(open, 0);
      open = null;
    }}
  >
    <div>{children}</div>
    <button
      type="button"
      onClick={({ currentTarget }) => {
        // The row closes before the question, so that the next tap opens a row again, whatever the user answers.
        slide(currentTarget.closest('.swipe')!, 0);
        open = null;
        onDelete();
      }}
    >
      删除
    </button>
  </div>
);
