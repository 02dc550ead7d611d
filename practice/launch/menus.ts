import type { MenuGroup, MenuItem } from '../../src/common/settings';

const item = (
  nodename: string,
  transcode: string,
  platform: string,
  page: string,
  more: Partial<MenuItem> = {},
): MenuItem => ({
  nodecode: transcode,
  nodename,
  transcode,
  vpageurl: page && `../../${page}.html`,
  vpageparams: '{}',
  platform,
  tdsloginname: platform === 'ZOR' ? 'DEALER01' : null,
  vavailableflag: '0',
  vshowtype: '2',
  vimgurl: '',
  ...more,
});

export const dealerMenu: MenuGroup[] = [
  {
    nodename: '销售业务',
    vmenutype: '1',
    menusub: [
      item('线索分配', 'DLRAPP-CUS-101', 'ZUV', 'zuv/views/clue/dispatch_list'),
      item('商机管理', 'DLRAPP-CUS-001', 'ZUV', 'zuv/views/business_opportunity/business_opportunity_list'),
    ],
  },
];
