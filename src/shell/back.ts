/** How often the user can go back before he has to tap something. */
const enough = 10;

/**
 * The browser's own way back, a button or a swipe from the edge, comes to us as long as steps of history lie behind the
 * page. `lay` puts them there, with a tap: a step that no tap has made is passed over, and the app with it.
 */
export function catchBack(back: () => void) {
  let first = 0;
  let at: number = history.state ?? 0;
  const lay = () => {
    if (navigator.userActivation?.isActive === false) return;
    while (at < first + enough) history.pushState(++at, '');
  };
  addEventListener('popstate', ({ state }) => {
    const goesBack = (state ?? 0) < at;
    at = state ?? 0;
    if (goesBack) back();
  });
  return {
    lay,
    /** Lays new steps over those that a page of somebody else has left. */
    renew() {
      first = at;
      lay();
    },
  };
}
