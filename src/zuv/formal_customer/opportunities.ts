import { call } from '../../common/requests';
import { askUser, tellUser } from '../../common/ui/message_box';
import { openEMPWindow } from '../../common/windows';

/** A customer as the opportunity's screens take him over. */
interface CustomerParams {
  cusName: string;
  cusMobile: string;
  cusSex: string;
  /** The walk-in or the formal customer that a new opportunity starts from. */
  flowID: string;
  formalID: string;
}
/** What the user wants to see of him. */
export type Mode = 'opportunity' | 'tracking';

export const opportunitiesOf = (telephone: string) => call('/FormalCustomer/GetBusinessMessage', { telephone });
export const dealingsOf = (telephone: string, cusId: string) =>
  call('/FormalCustomer/GetFormalCustomerWork', { telephone, cusId });

const main = 'zuv/views/business_opportunity/business_opportunity_main';

/**
 * Opens the customer's opportunity, or its tracking. With several opportunities their list opens; without any, the user
 * is told so, or asked whether to create one. Returns the id of the first that was found.
 */
export async function openOpportunity(customer: CustomerParams, mode: Mode): Promise<string | undefined> {
  const { cusName, cusMobile, cusSex, flowID, formalID } = customer;
  const answer = await opportunitiesOf(cusMobile);
  if (!answer.ok) return;
  const [match, ...others] = answer.reply.datalist ?? [];
  if (!match?.iD) {
    if (mode === 'tracking') tellUser('当前客户没有商机');
    else if (await askUser('是否创建该客户的商机', ['是', '否']))
      openEMPWindow(main, { flowID, formalID, cusName, cusMobile, cusSex });
  } else if (others.length)
    openEMPWindow('zuv/views/business_opportunity/business_opportunity_list', {
      cusPR: match.VBusinessDealRate,
      cusMobile,
    });
  else if (mode === 'opportunity')
    openEMPWindow(main, { flowID, formalID: match.nFormalCusID, cusID: match.iD, cusName, cusMobile, cusSex });
  else await openTracking(match.iD, cusName, cusMobile);
  return match?.iD;
}

async function openTracking(cusID: string, cusName: string, cusMobile: string) {
  const answer = await call('/Tracking/GetTrackingList', { mainId: cusID, rows: 20, page: 1 });
  if (!answer.ok) return;
  if (answer.reply.datalist?.length)
    openEMPWindow(main, { initSubUrl: 'tracking_list', cusID, cusName, cusMobile, jumpInfo: '1' });
  else if (await askUser('是否新建跟踪计划', ['是', '否']))
    openEMPWindow('zuv/views/business_opportunity/add_tracking', { cusID });
}
