import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { openLayer } from './layers';

export interface MessageBox {
  message?: string;
  /** The first confirms, the second cancels. */
  btn?: string[];
  callback?: () => void;
  cancelback?: () => void;
}

/** The cover is there at once; the box comes when the tap that led to it is surely over. */
const delay = 400;

/**
 * Puts a box over the screen, which only its buttons close; the back key stands for `turn`, the last of them as a rule.
 * The result closes it from outside.
 */
export function openBox(
  content: ComponentChildren,
  btn: string[],
  answer: (button: number) => void,
  turn = btn.length - 1,
): () => void {
  const visible = signal(false);
  setTimeout(() => {
    visible.value = true;
  }, delay);
  const view = () => (
    <div class="mask">
      {visible.value && (
        <div class="box" role="alertdialog" aria-modal="true">
          {content}
          <footer>
            {btn.map((caption, button) => (
              <button type="button" key={button} class={button === 0 ? 'main' : ''} onClick={() => answer(button)}>
                {caption}
              </button>
            ))}
          </footer>
        </div>
      )}
    </div>
  );
  return openLayer(view, () => visible.peek() && answer(turn));
}

/** The app's message box: a text with one button to close it, or two to decide. */
export function ErrorPop({ message = '', btn = ['确定', '取消'], callback, cancelback }: MessageBox): void {
  let open = true;
  const close = openBox(<p>{message}</p>, btn, (button) => {
    if (button > 1 || !open) return;
    open = false;
    close();
    (button === 0 ? callback : cancelback)?.();
  });
}

/** A question: true when the first button was chosen. */
export const askUser = (message: string, btn?: string[]) =>
  new Promise<boolean>((answer) =>
    ErrorPop({ message, btn, callback: () => answer(true), cancelback: () => answer(false) }),
  );
/** A message: goes on when it has been read. */
export const tellUser = (message: string) =>
  new Promise<void>((read) => ErrorPop({ message, btn: ['确定'], callback: read }));
