import { type Answer, type CallOptions, call } from '../requests';
import type { ReplyTo } from '../services';
import { findIn } from '../ui/submit_old';

type Stored = ReplyTo<'/OCR/SaveCertInfo'>;
const ask = (vSelect: string, OpenType: string, quiet: CallOptions) =>
  call('/OCR/GetCertList', { vSelect: vSelect.toUpperCase(), OpenType, rows: 20, page: 1 }, quiet);

/** Finds out whether the service has a new certificate: the reply that its save would have had. */
export function finder(type: string, number = '') {
  /** What was there under this number before it was sent: without a line to ask, nothing is sent either. */
  let others: unknown[] | undefined;
  return {
    async post(save: (quiet: CallOptions) => Promise<Answer<Stored>>, quiet: CallOptions): Promise<Answer<Stored>> {
      if (!others) {
        const answer = await ask(number, type, quiet);
        if (answer.ok) others = (answer.reply.datalist ?? []).map(({ pkey }) => pkey);
        else if (answer.end !== 'refused') return { ...answer, end: 'unsent' };
      }
      return save(quiet);
    },
    look: (quiet: CallOptions) =>
      findIn(ask(number, type, quiet), ({ datalist }) => {
        const found = datalist?.find(({ pkey, vCol06 = '' }) => vCol06 === number && others?.includes(pkey) === false);
        return found && { data: { PKEY: found.pkey, vNumber: found.vNumber } };
      }),
    /** Where pictures are stored after it, one by one: whether there are so many. */
    hasPictures: ({ data }: Stored, count: number, quiet: CallOptions) =>
      findIn(ask(number, type, quiet), ({ datalist }) => {
        const { ID, IDBk } = datalist?.find(({ pkey }) => pkey === data?.PKEY) ?? {};
        return [ID, IDBk].filter(Boolean).length >= count;
      }),
  };
}
