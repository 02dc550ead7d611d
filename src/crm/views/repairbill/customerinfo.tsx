/** The customer of a repair bill. */
import { type InfoParams, infoPage } from '../../repairbill/info_page';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/customerinfo': { params: InfoParams };
  }
}

infoPage('crm/views/repairbill/customerinfo', {
  title: '客户信息',
  path: '/BillTest/RepairBillQueryDetailCust',
  facts: [
    ['客户名称', 'vCustName'],
    ['客户状态', 'vCustStatus'],
    ['联系电话', 'vCustTel'],
    ['移动电话', 'vCustPhone'],
    ['省份', 'vProvie'],
    ['城市', 'vCity'],
    ['县镇', 'vCounty'],
    ['乡村/社区', 'vTownship'],
    ['村屯/小区', 'vVillage'],
    ['邮编', 'vPostcode'],
    ['地址', 'vCustAddress'],
  ],
});
