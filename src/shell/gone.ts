/** What a window has asked for ends when its page goes: closed, or loaded anew. */
export const whenGone = (window: Window, act: () => void) =>
  window.addEventListener('pagehide', (event) => {
    // A page that the browser only puts aside comes back as it was.
    if (!event.persisted) act();
  });
