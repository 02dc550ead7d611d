import { expect, test } from 'vitest';
import { done, open } from '../../test/driver';
import type { ScreenId } from '../common/windows';

/** A dealer's user with a post, who is known to field sales too. */
const records = {
  System_UserInfo: { userid: '5', vpost: [{ vPostCode: '03' }] },
  UserInfo_ZOR: { userinfo: { userid: '95', companyid: '11' }, bussinessinfo: [] },
};
/** A dealer's own company, which the pages for dealers ask for first. Without a product line (`VPX`) it isn't taken. */
const ownCompany = {
  '/SalQuery/GetTopPXTypeDMSN': done({ VPX: [{}], DEALER: [{ VORGNAME: '泉城', VORGCODE: 'D1', NORGID: 1 }] }),
};
test.each<[ScreenId, string, string, object]>([
  [
    'bi/views/more/monitor',
    '/SalQuery/GetMonitorData',
    '暂无信息',
    { dataList1: null, dataList2: null, dataList3: null },
  ],
  ['bi/views/more/stock_utilization', '/SalQuery/GetINVUseRate', '暂无信息', { dataList1: null, dataList6: null }],
  ['bi/views/sum_statistics/chairman', '/SalQuery/GetFinStatsDataForBloc', '暂无信息', { TopData: null }],
  [
    'bi/views/top100/detail',
    '/SalQuery/GetTopDLRDetailNDMS',
    '年累计：-',
    { dataList1: [{ NQTY1: 5 }], dataList7: null },
  ],
  ['bi/views/top100/home_year_month', '/SalQuery/GetTopMonthYearZUV', '暂无数据', { STD: null, AAK: null }],
])('%s shows an empty answer as one', async (id, path, text, data) => {
  const page = await open(id, { ...ownCompany, [path]: done(data) }, { records, params: { vSysMode: 'ZUV' } });
  expect(page.text).toContain(text);
  expect(page.text).not.toContain('正在加载');
});
