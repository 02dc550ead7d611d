/** What a key account transports, from where to where, and with what. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { makeFactsTab } from '../../customer_management/detail';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/management_information': { params: { VKAID: string } };
  }
}

const { VKAID: vKAID = '' } = paramsOf('zor/views/customer_management/management_information');
const tab = makeFactsTab(() => call('/KeyAccountVisit/GetKADetailForBusiness', { vKAID }), {
  所属行业: 'VINDUSTRYNAMES',
  行业排名: 'VRANKING',
  运输货物: 'VGOODSNAME',
  货物来源: 'VGOODSSOURCE',
  运输线路: ({ NLINENAME, NLINEENDNAME }) => [NLINENAME, NLINEENDNAME].filter(Boolean).join('-'),
  车辆性质: 'VCARNATURE',
  换车周期: 'VCARCYCLE',
});

screen('zor/views/customer_management/management_information', { settings: zorSettings, ...tab });
