/** The vehicle of a repair bill. */
import { type InfoParams, infoPage } from '../../repairbill/info_page';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/productinfo': { params: InfoParams };
  }
}

infoPage('crm/views/repairbill/productinfo', {
  title: '产品信息',
  path: '/BillTest/RepairBillQueryDetailProduct',
  facts: [
    ['VIN', 'vVIN'],
    ['发动机号', 'vEngine'],
    ['车辆型号', 'vVehicleType'],
    ['生产日期', 'dProductTime'],
    ['销售车型', 'vCarType'],
    ['产品代码', 'vProduct'],
    ['购车日期', 'dBuyTime'],
    ['牌照号', 'vLicence'],
    ['行驶里程', 'nMile'],
    ['定保单位', 'vMaintainAddress'],
    ['品牌代码', 'vBrand'],
    ['合格证号', 'vCertificateNo'],
    ['发票号', 'vInvoiceNo'],
    ['变速箱号', 'vGearbox'],
    ['保养日期', 'dMaintainTime'],
    ['经销商', 'vDlrName'],
    ['后桥型号', 'vRearAxleType'],
    ['后桥速比', 'vRearAxleRatio'],
    ['分类', 'vClass'],
    ['变速箱型号', 'vGearboxType'],
    ['发动机型号', 'vEngineType'],
    ['大客户级别', 'vCustLevel'],
  ],
});
