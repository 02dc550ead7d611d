import type { ComponentChildren } from 'preact';
import { openLayer } from './layers';

/** How long the keyboard takes to go away. */
const keyboardTime = 300;
const typing = () =>
  document.activeElement instanceof HTMLInputElement || document.activeElement instanceof HTMLTextAreaElement;

/**
 * Puts a sheet at the bottom of the screen. A tap beside it and the back key close it without an answer. While the
 * keyboard is up, it is sent away first.
 */
export function openSheet(view: (close: () => void) => ComponentChildren, onClose?: () => void): () => void {
  let shut = () => {};
  let open = true;
  const close = () => {
    if (!open) return;
    open = false;
    shut();
    onClose?.();
  };
  const show = () => {
    if (!open) return;
    shut = openLayer(
      () => (
        <>
          <div class="mask" onClick={close} />
          <div class="sheet sui-active" role="dialog" aria-modal="true">
            {view(close)}
          </div>
        </>
      ),
      close,
    );
  };
  if (typing()) {
    (document.activeElement as HTMLElement).blur();
    setTimeout(show, keyboardTime);
  } else show();
  return close;
}

export const SheetClose = ({ onTap, children = '关闭' }: { onTap: () => void; children?: ComponentChildren }) => (
  <button type="button" class="sheet-close" onClick={onTap}>
    {children}
  </button>
);
