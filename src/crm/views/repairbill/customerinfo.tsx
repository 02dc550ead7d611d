/** The customer of a repair bill. */
import { readService } from '../../reading';
import { customerFacts } from '../../repairbill/facts';
import { type InfoParams, infoPage } from '../../repairbill/info_page';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/customerinfo': { params: InfoParams };
  }
}

infoPage('crm/views/repairbill/customerinfo', {
  title: '客户信息',
  read: (bill) => readService('/BillTest/RepairBillQueryDetailCust', bill),
  facts: customerFacts,
});
