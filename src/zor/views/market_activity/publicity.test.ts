import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';
import { shoot } from '../../../../test/pictures';

const records = { UserInfo_ZOR: { bussinessinfo: [{ ORGTYPE: 'B10', BUSSINESSID: '2001' }] } };
const now = '2026-03-05T08:00:00';
const period = { vBeginDate: '2026-03-05', vEndDate: '2026-04-04' };
const list = '/MarketActivity/GetPublicityCheckList';
const reviews = '/MarketActivity/GetPublicityCheckReviewList';
const items = '/MarketActivity/GetPublicityCheckItemList';
const upload = '/MarketActivity/UploadPublicityCheckFile';
const state = '/MarketActivity/UpdateCheckItemState';

test('checks of the next thirty days; another date asks at once, and a failed request leaves the list as it is', async () => {
  const page = await open(
    'zor/views/market_activity/market_publicity_checklist',
    { [list]: done({ publicityCheckList: [{ ID: '7', VNAME: '三月检核' }] }) },
    { records, now },
  );
  await page.tap('结束日期');
  await page.tap('2026-04-05');
  expect([page.toasts, page.sent(list)]).toEqual([['查询日期不能超过30天！'], [period]]);
  page.phone.replies[list] = refused('系统维护');
  await page.tap('结束日期');
  await page.tap('2026-04-01');
  expect([page.box, page.sent(list)[1]]).toEqual(['系统维护', { ...period, vEndDate: '2026-04-01' }]);
  await page.tap('确定');
  await page.tap('三月检核');
  expect(page.phone.opened[0]!.params).toMatchObject({ vType: '1', vID: '7' });
});

test('reviewed items are looked for by their state', async () => {
  const page = await open(
    'zor/views/market_activity/market_publicity_check_search',
    {
      '/SysCommon/GetDictionaryByCode': done(null, [{ VDICTCHILD: '15', VDICTCHILDNAME: '已退回' }]),
      [reviews]: done({ publicityCheckReviewList: [{ ID: '7', VITEMID: '72', VITEMNAME: '海报' }] }),
    },
    { records, now },
  );
  for (const name of ['已退回', '全部']) {
    await page.tap('审核状态');
    await page.tap(name);
  }
  const asked = { vZorDealerId: '2001', ...period };
  expect(page.sent(reviews)).toEqual(['', '15', ''].map((vFinishState) => ({ ...asked, vFinishState })));
  await page.tap('海报');
  expect(page.phone.opened[0]!.params).toMatchObject({ vType: '2', vID: '7', VITEMID: '72' });
});

const item = { ITEMID: 71, ITEMNAME: '横幅', NPICTURE: 1, NWIDTH: 1280 };
const openCheck = (ISCANSUBMIT: string) =>
  open(
    'zor/views/market_activity/market_publicity_check_detail',
    {
      [items]: done({ itemList: [{ ...item, ISCANSUBMIT }] }, [{ IMGID: 'E1', DTSTAMP: '' }]),
      [upload]: done({ id: '8' }),
      '/MarketActivity/DownloadPublicityCheckFile': done(),
    },
    { params: { vType: '1', vID: '7' }, records, now },
  );

test('an item is photographed, handed in and taken back', async () => {
  const page = await openCheck('1');
  await page.tap('提交');
  // There is an example picture, but it doesn't count as the dealer's photo.
  expect(page.toasts).toEqual(['请先上传图片！']);
  await shoot(page, '添加照片', upload);
  expect(page.text).toContain('横幅 1/1');
  expect(page.sent(upload)).toMatchObject([
    { vFileName: 'a.jpg', vClass: 'mdac050d1', vZorDealerId: '2001', vItemID: '71', vAddress: '山东省, 济南市, ' },
  ]);
  await page.tap('添加照片');
  expect(page.box).toBe('最多上传1张照片！');
  await page.tap('确定');
  for (const [button, question, vOprType, next] of [
    ['提交', '是否确定提交？', '1', '2'],
    ['取消提交', '是否取消提交？', '2', '1'],
  ] as const) {
    page.phone.replies[state] = done({ ISCANSUBMIT: next });
    await page.tap(button);
    expect(page.box).toBe(question);
    await page.tap('确定');
    expect(page.sent(state).at(-1)).toEqual({ vZorDealerId: '2001', vItemID: '71', vOprType });
    expect(page.box).toBe('信息提交成功');
    await page.tap('确定');
  }
  expect(page.find('提交').textContent).toBe('提交');
});

test('a closed item takes no photo, and the phone is not located', async () => {
  const page = await openCheck('0');
  await page.tap('添加照片');
  expect([page.toasts, page.phone.located]).toEqual([['此状态不可以上传照片！'], []]);
});
