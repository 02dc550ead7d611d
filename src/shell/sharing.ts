import { refuse } from '../phone/refuse';
import type { SharedPage, Sharing } from '../phone/sharing';
import { dialogs } from './dialogs';
import { practising } from './practice';

const places = { WXSceneSession: '微信好友', WXSceneTimeline: '微信朋友圈' };
const turnedBack = refuse('cancelled', '用户取消');

async function practise({ title, scene }: SharedPage) {
  const answer = await dialogs.confirm(title, `${places[scene]}（练习）`, ['发送', '返回']);
  if (answer !== 0) throw turnedBack;
}

/**
 * No browser knows which apps there are: it lets its user choose one. That choice goes by WeChat's id, as screens look
 * for no other. While practising, a question plays WeChat.
 */
export const sharing: Sharing = {
  async services() {
    if (!practising && !('share' in navigator)) return [];
    return [{ id: 'weixin', description: practising ? '微信' : '所选应用', authenticated: true }];
  },
  authorize: async () => {},
  send: (_id, page) =>
    practising
      ? practise(page)
      : navigator.share({ title: page.title, url: page.href }).catch(() => {
          throw turnedBack;
        }),
};
