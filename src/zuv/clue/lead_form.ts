import { call } from '../../common/requests';
import { findIn, newStamp } from '../../common/ui/submit';
import type { LeadFilter } from './filter';
import type { FollowedLead } from './services';

/** What a form about one lead is opened with. */
export interface LeadParams {
  vclueId: string;
  /** The lead's stamp as the list has read it: the service refuses what was decided on an older one. */
  updDTstamp?: string;
  /** The list's filter, which goes back to the list after the save. */
  filterD?: LeadFilter;
}

/**
 * After a lost answer, looks at the lead's stamp. If it is unchanged, nothing was stored. Another stamp doesn't tell
 * what was decided, or by whom, so the user is told that the end is unknown.
 */
export const leadStamp = (vclueId = '', updDTstamp = '') =>
  newStamp<FollowedLead>(
    (quiet) => findIn(call('/Clue/GetConfirmClueByID', { vclueId }, quiet), ({ datalist }) => datalist?.[0]),
    'updDTstamp',
    { updDTstamp },
  );
