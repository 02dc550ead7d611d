import { call } from '../../common/requests';
import { findIn, newStamp } from '../../common/ui/submit';
import type { LeadFilter } from './filter';
import type { FollowedLead } from './services';

/** What a form about one lead is opened with. */
export interface LeadParams {
  vclueId: string;
  /** The lead's stamp as the list has read it: the service refuses what was decided on an older one. */
  updDTstamp?: string;
  /** The list's filter, which it gets back. */
  filterD?: LeadFilter;
}

/** A lead tells that nobody has decided about it, but not what was decided. */
export const leadStamp = (vclueId = '', updDTstamp = '') =>
  newStamp<FollowedLead>(
    (quiet) => findIn(call('/Clue/GetConfirmClueByID', { vclueId }, quiet), ({ datalist }) => datalist?.[0]),
    'updDTstamp',
    { updDTstamp },
  );
