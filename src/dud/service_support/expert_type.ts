import { logError } from '../../common/log';
import { askSupport, operator } from '../service';

/** What kind of expert the user is, "0" for none; `otherwise` when the service doesn't answer. */
export async function expertTypeOr(otherwise: string): Promise<string> {
  const answer = await askSupport('/sup/app/getExpertType', operator(), { failure: 'silent' });
  if (answer.ok) return (answer.reply.data?.vStop === '0' && answer.reply.data.vType) || '0';
  logError(`获取专家类型失败：${answer.text}`);
  return otherwise;
}
