/** A key account as it is registered. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { makeFactsTab } from '../../customer_management/detail';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/business_information': { params: { VKAID: string } };
  }
}

const { VKAID: vKAID = '' } = paramsOf('zor/views/customer_management/business_information');
const tab = makeFactsTab(() => call('/KeyAccountVisit/GetKADetailForEnterprise', { vKAID }), {
  公司名称: 'VKANAME',
  法定代表人: 'VCORPORATION',
  成立日期: 'DSETUPDATE',
  '注册资本（万元）': 'NREGISTERED',
  统一社会信用代码: 'VKACODE',
  公司类型: 'VCOMPANYTYPE',
  注册地址: 'VREGADDRESS',
  经营范围: 'VSCOPE',
});

screen('zor/views/customer_management/business_information', { settings: zorSettings, ...tab });
