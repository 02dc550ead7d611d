import { vi } from 'vitest';
import { done, type Page } from '../../../../test/driver';
import { testWrites, type Write } from '../../../../test/writes';

const readFence = '/SysCommon/GetEfenceInfo';
const readChanges = '/SysCommon/GetEfenceChangeList';
const change = { VUPDATECENTER: '117.1,36.6', VREASON: '搬迁' };
const fence = { id: '70', center: '117.1,36.6', radius: '400' };
const screen = { screen: 'zor/views/e_fence/e_fence', params: { MenuParam: '{"vOprtType":"1"}' } } as const;
/** A fence is sent with its address, which comes from the map's outline files. They are loaded only then. */
async function send(page: Page, button: string) {
  await page.tap(button);
  await vi.dynamicImportSettled();
  await page.wait();
}
const writes: Write[] = [
  {
    ...screen,
    path: '/SysCommon/SaveEfenceInfo',
    replies: { [readFence]: done({}) },
    act: (page) => send(page, '提交'),
    // A new fence lies where the phone is, with the radius that the screen begins with.
    stored: { [readFence]: done({ efenceInfo: { ...fence, center: '117.12,36.65', radius: '30' } }) },
    others: { [readFence]: done({ efenceInfo: fence }) },
    told: '录入成功！',
  },
  {
    ...screen,
    path: '/SysCommon/SaveEfenceInfo',
    replies: { [readFence]: done({ efenceInfo: fence }), [readChanges]: done(null, [change]) },
    async act(page) {
      await page.tap('提交');
      await page.tap('确定');
      await page.type('请输入变更原因', '搬迁');
      await send(page, '确定');
    },
    // An equal change was listed before, so only a second one shows that this change was stored.
    stored: { [readChanges]: done(null, [change, change]) },
    told: '提交成功，请等待审核结果！',
  },
];
testWrites(writes, {
  '/SysCommon/GetAllBranchList': done(null, [{ VBRANCHID: '1', VBRANCH: 'N1', VBRANCHNAMELONG: '泉城一部' }]),
  '/SysCommon/GetProvinceCityList': done(null, []),
});
