import { expect, test, vi } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const path = '/SysCommon/GetEfenceChangeList';
const states = ['10', '20', '30'].map((code) => ({ VDICTCHILD: code, VDICTCHILDNAME: `状态${code}` }));
const change = { VBRANCHNAMESHORT: '泉城一部', VCENTER: '116.404,39.915', VUPDATECENTER: '' };
const dealer = { ORGTYPE: 'B10', BUSSINESSID: '2001' };
const office = { ORGTYPE: 'A10', PARENTID: '10', BUSSINESSID: '1011' };
const dealerList = [{ nDealerID: '2001' }];
const start = (bussinessinfo: object[]) =>
  open(
    'zor/views/e_fence/efence_change_list',
    { '/SysCommon/GetDictionaryByCode': done(null, states), [path]: done(null, [change]) },
    { now: '2026-05-31T10:00:00', records: { UserInfo_ZOR: { userinfo: {}, bussinessinfo, dealerList } } },
  );

// Of a user's organisations, the last one counts.
test.each([
  ['a dealer', [office, dealer], '2001'],
  ['an office', [dealer, office], dealerList],
  ['headquarters', [{ ...office, PARENTID: '0' }], ''],
])('%s sees the changes of his dealers', async (_, bussinessinfo, dealerId) => {
  const page = await start(bussinessinfo);
  expect(page.sent(path)).toEqual([{ vStatus: '20', vBeginDate: '2026-05-01', vEndDate: '2026-05-31', dealerId }]);
});

test('changes are searched by the state of their review; a search that fails keeps those found before', async () => {
  const page = await start([dealer]);
  page.phone.replies[path] = refused('查询超时');
  await page.tap('审核状态');
  expect(page.text).not.toContain('状态10');
  await page.tap('状态30');
  expect(page.box).toBe('查询超时');
  await page.tap('确定');
  // The changes that were found before are still listed.
  page.find('泉城一部', '.entry').click();
  expect(page.phone.opened).toMatchObject([{ params: { info: JSON.stringify(change) } }]);
});

test('a city that is its own province is named twice', async () => {
  const page = await open('zor/views/e_fence/efence_change_detail', {}, { params: { info: JSON.stringify(change) } });
  // The address comes from the map's outline files, which are loaded only when needed.
  await vi.dynamicImportSettled();
  await page.wait();
  expect(page.text).toContain('北京市北京市东城区');
});
