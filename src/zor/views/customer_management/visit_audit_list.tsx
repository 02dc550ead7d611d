/** The visits to key accounts that headquarters or an office has to review. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { openEMPWindow } from '../../../common/windows';
import { makeVisitList } from '../../customer_management/visit_list';
import { operatorId, roleOf } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/visit_audit_list': { events: { updateList: undefined } };
  }
}

const { role, organisation } = roleOf('company', 'sdc') ?? {};
let vBussinessType = '';
if (role === 'company') vBussinessType = '01';
if (role === 'sdc') vBussinessType = '02';
const vZorUserID = operatorId();
const vBussinessID = organisation?.BUSSINESSID ?? '';

const list = makeVisitList({
  title: '拜访审核',
  ask: (search) =>
    call('/KeyAccountVisit/GetKAVisitCheckList', { vZorUserID, vBussinessType, vBussinessID, ...search }),
  states: ['10', '15', '40'],
  first: { code: '10', text: '提交' },
  open: ({ ID }) =>
    openEMPWindow('zor/views/customer_management/editVisit', {
      vVisitID: ID,
      editType: '03',
      vOprtType: '1',
      vBussinessType,
    }),
});

screen('zor/views/customer_management/visit_audit_list', { settings: zorSettings, ...list });
