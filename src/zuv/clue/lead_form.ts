import { type CallOptions, call } from '../../common/requests';
import type { Draft } from '../../common/ui/draft';
import { findIn, isOther } from '../../common/ui/submit_old';
import type { LeadFilter } from './filter';

/** What a form about one lead is opened with. */
export interface LeadParams {
  vclueId: string;
  /** The lead's stamp as the list has read it: the service refuses what was decided on an older one. */
  updDTstamp?: string;
  /** The list's filter, which it gets back. */
  filterD?: LeadFilter;
}

const ask = (vclueId: string, options: CallOptions) => call('/Clue/GetConfirmClueByID', { vclueId }, options);
/** Looks whether a lead has another stamp than it was sent with: then the service has the change. */
export const isChanged = (vclueId: string, sent: string) => (quiet: CallOptions) =>
  findIn(ask(vclueId, quiet), ({ datalist }) => isOther(datalist?.[0]?.updDTstamp, sent));

/** The stamp that a form sends with its change to a lead; after a refusal it is read again. */
export function leadStamp({ vclueId = '', updDTstamp = '' }: Partial<LeadParams>, draft: Draft) {
  const stamp = {
    now: updDTstamp,
    async reread() {
      const answer = await ask(vclueId, { failure: 'silent' });
      if (answer.ok) stamp.now = answer.reply.datalist?.[0]?.updDTstamp ?? stamp.now;
      draft.start(vclueId, stamp.now);
    },
  };
  return stamp;
}
