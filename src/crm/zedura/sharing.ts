import { phone } from '../../common/phone';
import { type Answer, type Asked, type CallOptions, callPath, type Reply } from '../../common/requests';
import type { Path, ReplyTo } from '../../common/services';
import { ErrorPop } from '../../common/ui/message_box';
import { fire, openEMPWindow } from '../../common/windows';
import { crmSettings } from '../crm_app_settings';
import type { Counts } from './services';

type Sharing = Extract<Path, `/DuriradCustom/${string}`>;
/** Asks the article-sharing service. Its requests are signed like those of the after-sales service. */
export function askSharing<P extends Sharing>(path: P, ...asked: Asked<P>): Promise<Answer<ReplyTo<P>>>;
export function askSharing(path: string, data: object = {}, options?: CallOptions): Promise<Answer<Reply>> {
  // This service says in `message` why it refuses, the after-sales service rather in `vErrMsg`.
  const reply = { message: ['message', 'vErrMsg'] };
  return callPath(path, data, { completeurl: crmSettings.hostZAR + path, reply, ...options });
}

/** What has still to be done, what is done, all. */
export type Part = '01' | '02' | '03';
export const partTabs = (
  [toDo, done, all]: [string, string, string],
  { vNoCount = '0', vYesCount = '0', vTotalCount = '0' }: Counts,
): { key: Part; name: string; count: string }[] => [
  { key: '01', name: toDo, count: vNoCount },
  { key: '02', name: done, count: vYesCount },
  { key: '03', name: all, count: vTotalCount },
];

/** An article as it is handed on. */
export interface SharedArticle {
  userid: string;
  /** "02": its dealer has not forwarded it yet. */
  VFORWARDFLAG: string;
  article_id: string;
  article_title: string;
  article_url: string;
  /** The cover: a file of the phone, or an address when it could not be kept. */
  article_imgSrc: string;
}
const share = 'crm/views/Zedura/share';
/** @outside The window hears of its article by an event, not by a parameter. */
export async function openShare(article: SharedArticle) {
  if (await openEMPWindow(share, {}, { transparent: true })) fire(share, 'showPop', article);
}

export const copiedText = '文章链接已复制成功！';
/** An iPhone's user pastes the link himself. */
export const tellCopied = (message: string, after = () => {}) =>
  ErrorPop({
    message,
    btn: ['去微信粘贴分享', '取消'],
    callback() {
      phone.app.openAddress('weixin://');
      after();
    },
    cancelback: after,
  });
