/** The vehicle of a repair bill. */
import { readService } from '../../reading';
import { productFacts } from '../../repairbill/facts';
import { type InfoParams, infoPage } from '../../repairbill/info_page';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/productinfo': { params: InfoParams };
  }
}

infoPage('crm/views/repairbill/productinfo', {
  title: '产品信息',
  read: (bill) => readService('/BillTest/RepairBillQueryDetailProduct', bill),
  facts: productFacts,
});
