import type { App } from '../phone/phone';

const overtaken = '#overtaken';

/**
 * Two workbenches in one browser would write over each other's records: the newest one takes over, and the other begins
 * anew to hear of it. True for that one, once.
 */
export function isOvertaken(edition: App['edition']): boolean {
  if (location.hash === overtaken) {
    history.replaceState(history.state, '', location.pathname);
    return true;
  }
  const others = new BroadcastChannel(`workbench ${edition}`);
  others.postMessage('begun');
  others.onmessage = () => {
    history.replaceState(history.state, '', overtaken);
    location.reload();
  };
  return false;
}
