import { call } from '../../common/requests';
import { entriesOf } from '../../common/ui/entries';

/** Those who call the customers. */
export async function specialists() {
  const answer = await call('/Clue/GetPersonList');
  return answer.ok ? entriesOf(answer.reply.datalist, 'iD', 'vPersonName') : undefined;
}
