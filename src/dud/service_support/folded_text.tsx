import './folded_text.css';
import { useSignal } from '@preact/signals';

/** A longer text, of which two lines are shown until somebody wants them all. */
export function FoldedText({ children }: { children: string }) {
  const long = useSignal(false);
  const open = useSignal(false);
  return (
    <div class="folded">
      <p
        class={open.value ? '' : 'is-folded'}
        ref={(text) => {
          if (text && !open.value) long.value = text.scrollHeight > text.clientHeight;
        }}
      >
        {children}
      </p>
      {long.value && (
        <button
          type="button"
          onClick={() => {
            open.value = !open.value;
          }}
        >
          {open.value ? '收起' : '显示全部'}
        </button>
      )}
    </div>
  );
}
