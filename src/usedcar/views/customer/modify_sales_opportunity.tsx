/** A stored sales opportunity, to look up and to change. */
import { signal } from '@preact/signals';
import { showFirstFailure } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { savingForm } from '../../../common/ui/leave';
import { fire, paramsOf } from '../../../common/windows';
import { loadLists, OpportunityForm, save, set } from '../../customer/opportunity_form';
import { getSalesOpportunityInfo, readOpportunity } from '../../customer/sales_opportunity';
import { FormPage, type FormState } from '../../form_page';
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
const state = signal<FormState>('loading');
const form = savingForm(() => returnPageID && fire(returnPageID, 'refreshPage'));

async function load() {
  state.value = 'loading';
  const failure = showFirstFailure();
  const [answer, listed] = await Promise.all([getSalesOpportunityInfo({ vcus }, { failure }), loadLists({ failure })]);
  const stored = answer.ok && answer.reply.datalist?.[0];
  if (answer.ok && !stored) failure('获取详情信息失败！');
  if (stored) set(readOpportunity(stored));
  state.value = stored && listed ? 'ready' : 'failed';
}

screen('usedcar/views/customer/modify_sales_opportunity', {
  settings: usedCarSettings,
  initLoading: load,
  view: () => (
    <FormPage title="销售机会" state={state.value} onRetry={load} onBack={form.leave} onSave={() => save(form)}>
      <OpportunityForm />
    </FormPage>
  ),
});
