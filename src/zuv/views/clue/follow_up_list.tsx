/** Valid leads that are due for a call. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Button } from '../../../common/ui/pieces';
import { openEMPWindow } from '../../../common/windows';
import { asked, customerFields } from '../../clue/filter';
import { followUpsOf, LeadCard } from '../../clue/lead_card';
import { type LeadListEvents, LeadPage, leadList, refreshMenuTip } from '../../clue/lead_list';
import type { FollowedLead } from '../../clue/services';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/clue/follow_up_list': { events: LeadListEvents };
  }
}

const list = leadList({
  type: '03',
  key: 'ID',
  fetch: (filter, options) =>
    call(
      '/Clue/GetFollowUpClueList',
      asked(
        filter,
        'dReceiveF',
        'dReceiveT',
        'dconfirmF',
        'dconfirmT',
        'vtelemarketings',
        ...customerFields,
        'vclueSrcs',
      ),
      options,
    ),
  inPlace: true,
});

const open = ({ ID = '', updDTstamp }: FollowedLead) =>
  openEMPWindow('zuv/views/clue/follow_up_view', { vclueId: ID, updDTstamp });

screen('zuv/views/clue/follow_up_list', {
  settings: zuvSettings,
  initLoading: () => list.doQuery(),
  on: {
    reSearch(filter) {
      list.doQuery(filter);
      // A follow-up may have sent the lead on to an audit: all badges count anew.
      refreshMenuTip();
    },
  },
  view: () => (
    <LeadPage
      title="跟进"
      of={list}
      row={(lead) => (
        <LeadCard
          key={lead.ID}
          lead={lead}
          facts={followUpsOf(lead)}
          act={
            <Button small onTap={() => open(lead)}>
              跟进
            </Button>
          }
        />
      )}
    />
  ),
});
