/** A stored sales opportunity, to look up and to change. */
import { showFirstFailure } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { makeReading } from '../../../common/ui/reading';
import { fire, paramsOf } from '../../../common/windows';
import { loadLists, OpportunityForm, save, set } from '../../customer/opportunity_form';
import { getSalesOpportunityInfo, readOpportunity } from '../../customer/sales_opportunity';
import { FormPage } from '../../form_page';
import { usedCarSettings } from '../../usedcar_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/customer/modify_sales_opportunity': {
      /** The opportunity, and the list that hears when it was changed. */
      params: { vcus: string; returnPageID?: 'usedcar/views/customer/sales_opportunity_list' };
    };
  }
}

const { vcus = '', returnPageID } = paramsOf('usedcar/views/customer/modify_sales_opportunity');
const tellList = () => returnPageID && fire(returnPageID, 'refreshPage');

const reading = makeReading(async () => {
  const failure = showFirstFailure();
  const [answer, listed] = await Promise.all([getSalesOpportunityInfo({ vcus }, { failure }), loadLists({ failure })]);
  const stored = answer.ok && answer.reply.datalist?.[0];
  if (answer.ok && !stored) failure('获取详情信息失败！');
  if (!listed || !stored) return false;
  set(readOpportunity(stored));
  return true;
});

screen('usedcar/views/customer/modify_sales_opportunity', {
  settings: usedCarSettings,
  initLoading: reading.load,
  view: () => (
    <FormPage title="销售机会" of={reading} onSave={() => save(tellList)}>
      <OpportunityForm />
    </FormPage>
  ),
});
