/** One work order of the call centre: its sides in tabs, and the buttons that answer it or hand it over. */
import { computed, signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { Button, Page, Tabs } from '../../../common/ui/pieces';
import { ChildArea, tabHost } from '../../../common/ui/tab_host';
import { fire, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import type { OrderSide, OrderTabParams } from '../../workbill/order';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/ordertab': {
      params: OrderTabParams;
      events: {
        /** The order has been read. */
        refreshBtnHandOver: undefined;
        /** There is a call to answer. */
        refreshBtnFeedBack: undefined;
      };
    };
  }
}

const { orderBillNo, ...order } = paramsOf('crm/views/workbill/ordertab') as OrderTabParams;
const params = (): OrderSide => ({ ...order, vBillNo: orderBillNo ?? '' });
const form = 'crm/views/workbill/orderdetails';
const tabs = tabHost({
  children: {
    feedback: { screen: form, params },
    history: { screen: 'crm/views/workbill/historicalrecord', params },
    customer: { screen: 'crm/views/repairbill/customerinfo', params },
    product: { screen: 'crm/views/repairbill/productinfo', params },
  },
});
/** The order waits for an answer, or for a further one. */
const isOpen = order.orderType === '01' || order.orderType === '02';
const first = isOpen ? 'feedback' : 'history';

const hasCall = signal(false);
const isRead = signal(false);
const atForm = computed(() => tabs.active.value === 'feedback');
const canAnswer = computed(() => atForm.value && hasCall.value);
const canHandOver = computed(() => atForm.value && isRead.value && order.orderHandOver === '1');

screen('crm/views/workbill/ordertab', {
  settings: crmSettings,
  initLoading: () => tabs.show(first),
  on: {
    refreshBtnHandOver() {
      isRead.value = true;
    },
    refreshBtnFeedBack() {
      hasCall.value = true;
    },
  },
  view: () => (
    <Page
      title="工单详情"
      top={
        <Tabs
          active={tabs.active.value || first}
          onChoose={tabs.show}
          tabs={[
            ...(isOpen ? [{ key: 'feedback', name: '工单反馈' } as const] : []),
            { key: 'history', name: '历史记录' },
            { key: 'customer', name: '客户信息' },
            { key: 'product', name: '产品信息' },
          ]}
        />
      }
      foot={
        (canAnswer.value || canHandOver.value) && (
          <>
            {canHandOver.value && <Button onTap={() => fire(form, 'handOverSubmit')}>转交</Button>}
            {canAnswer.value && (
              <Button kind="main" onTap={() => fire(form, 'feedBackSubmit')}>
                反馈
              </Button>
            )}
          </>
        )
      }
    >
      <ChildArea of={tabs} />
    </Page>
  ),
});
