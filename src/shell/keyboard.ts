import { device } from './device';

/** The field that the user is in, whichever window it is in. */
function focused(page = document): Element | null {
  const inner = page.activeElement instanceof HTMLIFrameElement && page.activeElement.contentDocument;
  return inner ? focused(inner) : page.activeElement;
}

export const isTyping = () => !!focused()?.matches('input, textarea');

/** An iPhone lays its keyboard over the page, and moves the page away under it: the app keeps to what can be seen. */
export function keepAboveKeyboard(phone: HTMLElement): void {
  const seen = window.visualViewport!;
  // What takes less is no keyboard.
  const isCovered = () => innerHeight - seen.height * seen.scale > 100;
  // Typing moves it again. A magnified page is moved by its user.
  seen.addEventListener('scroll', () => seen.scale <= 1 && isCovered() && scrollTo(0, 0));
  seen.addEventListener('resize', () => {
    phone.style.height = isCovered() ? `${seen.height * seen.scale}px` : '';
    // The edge at the bottom lies under the keyboard.
    phone.style.setProperty('--safe-bottom', isCovered() ? '0px' : null);
    if (isCovered()) scrollTo(0, 0);
    // The windows have their new height by then.
    if (isTyping() && seen.scale <= 1) setTimeout(() => focused()?.scrollIntoView({ block: 'nearest' }), 50);
  });
}

/**
 * An iPhone also magnifies the page around a field with small letters, and leaves it so. This limit is for the phone
 * alone: its user can still do it.
 */
export function keepSize(): void {
  if (device.platform !== 'IOS') return;
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1';
}
