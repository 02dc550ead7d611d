import type { Answer, Reply } from '../common/requests';

/** Without the record's number there is no going on, though the service may have stored it. */
export async function numbered(post: Promise<Answer<Reply>>): Promise<Answer<Reply>> {
  const answer = await post;
  if (!answer.ok || answer.reply.data) return answer;
  return { ok: false, end: 'lost', text: '服务器没有返回编号。', reply: answer.reply };
}

/** A whole number without the point that may have been typed behind it. */
export const whole = (text: string) => text.replace(/\.$/, '');
