/** A dealer's own visits to key accounts. Those that are not submitted can be written on. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { openEMPWindow } from '../../../common/windows';
import { makeVisitList } from '../../customer_management/visit_list';
import { zorDealerId } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/visit_record_list': { events: { updateList: undefined } };
  }
}

const vZorDealerId = zorDealerId();

const list = makeVisitList({
  title: '拜访记录',
  // The request's signature depends on the order of its fields, which is not that of the search.
  ask: ({ vFinishState, vBeginDate, vEndDate, vKAName }) =>
    call('/KeyAccountVisit/GetKAVisitList', { vZorDealerId, vKAName, vBeginDate, vEndDate, vFinishState }),
  states: ['00', '10', '15', '40'],
  open: ({ ID }) => openEMPWindow('zor/views/customer_management/editVisit', { vVisitID: ID, editType: '02' }),
});

screen('zor/views/customer_management/visit_record_list', { settings: zorSettings, ...list });
