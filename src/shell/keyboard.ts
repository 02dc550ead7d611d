/** The field that the user is in, whichever window it is in. */
function focused(page = document): Element | null {
  const inner = page.activeElement instanceof HTMLIFrameElement && page.activeElement.contentDocument;
  return inner ? focused(inner) : page.activeElement;
}

/** An iPhone lays its keyboard over the page, and moves the page away under it: the app keeps to what can be seen. */
export function keepAboveKeyboard(phone: HTMLElement): void {
  const seen = window.visualViewport;
  seen?.addEventListener('resize', () => {
    const height = seen.height * seen.scale;
    const isCovered = innerHeight - height > 100;
    phone.style.height = isCovered ? `${height}px` : '';
    if (!isCovered) return;
    scrollTo(0, 0);
    // The windows have their new height by then.
    requestAnimationFrame(() => focused()?.scrollIntoView({ block: 'nearest' }));
  });
}
