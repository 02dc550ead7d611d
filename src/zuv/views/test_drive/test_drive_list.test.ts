import { expect, test } from 'vitest';
import { done, open, refused, type Scripted } from '../../../../test/driver';

const path = '/TestDrive/GetTestDriveList';
const remove = '/TestDrive/DeleteTestDriveInfo';
const dictionary = '/SysCommon/GetDictionaryByCode';
const row = (ID: string, VStatus = '10') => ({
  ID,
  VStatus,
  VStatusName: `状态${VStatus}`,
  VCusName: `客户${ID}`,
  VMobile: `1380000000${ID}`,
});
const all = [row('1'), row('2', '20'), row('3', '30'), row('4'), row('5')];
const states = done(null, [{ vDictChild: '20', vDictChildName: '待评价' }]);
const start = (more: Record<string, Scripted> = {}) =>
  open(
    'zuv/views/test_drive/test_drive_list',
    {
      [path]: (data) => done(null, data.Page === 1 ? all : []),
      [dictionary]: states,
      [remove]: done(),
      ...more,
    },
    { records: { System_UserInfo: { userid: '501' } } },
  );

test('drives are paged, filtered and opened by their state', async () => {
  const list = await start();
  await list.tap('上拉显示更多');
  expect(list.text).toContain('没有更多数据了');
  await list.tap('待评价');
  expect(list.sent(path)).toEqual(
    [
      [1, ''],
      [2, ''],
      [1, '20'],
    ].map(([Page, DataType]) => ({ SelectValue: '', Page, Size: 5, DataType, nPersonID: '501' })),
  );
  for (const name of ['客户1', '客户2']) await list.tap(name);
  await list.tap('新增试驾');
  expect(list.phone.opened.map(({ id, params }) => [id.split('/').at(-1), params.testDriveStatus])).toEqual([
    ['apply_test_drive', '10'],
    ['test_drive_details', '20'],
    ['apply_test_drive', undefined],
  ]);
});

test('only what was applied for can be deleted, and stays until the service has deleted it', async () => {
  const list = await start({ [remove]: refused('已被他人完成') });
  expect(document.querySelectorAll('.swipe')).toHaveLength(3);
  await list.tap('删除');
  expect(list.box).toBe('您确定删除该记录吗？');
  await list.tap('确定');
  expect([list.box, list.text.includes('客户5')]).toEqual(['已被他人完成', true]);
  await list.tap('确定');
  Object.assign(list.phone.replies, { [remove]: done(), [path]: done(null, all.slice(0, 4)) });
  await list.tap('删除');
  await list.tap('确定');
  expect(list.sent(remove)).toEqual([{ vID: '5' }, { vID: '5' }]);
  expect([list.box, list.text.includes('客户5')]).toEqual(['试驾信息删除成功！', false]);
});

test('states that were missing come with the next search', async () => {
  const list = await start({ [dictionary]: refused('字典维护中') });
  expect([list.toasts, list.text.includes('待评价')]).toEqual([['字典维护中'], false]);
  list.phone.replies[dictionary] = states;
  await list.tap('搜索');
  expect(list.text).toContain('待评价');
});

test('a saved drive starts the list over, with its search and its state', async () => {
  const list = await start();
  await list.type('请输入客户姓名/电话/牌照号', '王');
  await list.tap('搜索');
  await list.tap('待评价');
  const before = list.sent(path).length;
  await list.hear('refreshListData');
  expect(list.sent(path).slice(before)).toMatchObject([{ SelectValue: '王', Page: 1, DataType: '20' }]);
});
