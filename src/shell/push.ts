import type { Push, PushMessage } from '../phone/phone';
import { element } from './dialogs';

/** Messages from the services. The notification centre is the browser's, or a banner where it isn't allowed. */
export function makePush(uuid: () => Promise<string>): Push & { receive: (message: PushMessage) => void } {
  const receivers: ((message: PushMessage) => void)[] = [];
  const clicks: ((message: PushMessage) => void)[] = [];
  const tell = (handlers: typeof clicks, message: PushMessage) => {
    for (const handler of handlers) handler(structuredClone(message));
  };
  return {
    client: async () => ({ token: await uuid(), clientid: await uuid(), appid: 'workbench', appkey: 'workbench' }),
    onReceive: (handler) => receivers.push(handler),
    onClick: (handler) => clicks.push(handler),
    receive: (message) => tell(receivers, { type: 'receive', ...message }),
    notify(text, { title = '', payload }) {
      const tapped = () => tell(clicks, { type: 'click', title, content: text, payload });
      if (globalThis.Notification?.permission === 'granted') {
        new Notification(title || text, { body: title ? text : '' }).onclick = tapped;
        return;
      }
      const banner = element('button', 'notice', element('b', '', title), element('span', '', text));
      banner.onclick = () => {
        banner.remove();
        tapped();
      };
      document.getElementById('above')!.append(banner);
      setTimeout(() => banner.remove(), 8000);
    },
  };
}
