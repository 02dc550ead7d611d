import { expect, test } from 'vitest';
import { done, open } from '../../../../test/driver';

const path = '/ToBeTracked/GetToBeTrackedList';
const readRow = '/ToBeTracked/getOneData';
const row = (iD: string, more = {}) => ({
  iD,
  vLeve: 'H',
  vCusName: `客户${iD}`,
  vSex: '1',
  vbusinessDealRate: '',
  vAgent: '二网',
  vMobile: `138${iD}`,
  vProfileNameFirst: '6×4',
  vProfileName: '牵引车',
  ntotal: 2,
  ndaodian: 1,
  dactmax: '1900-01-01',
  dplanmax: '2026-03-05',
  settle: '',
  ...more,
});
/** 45 opportunities today, so three pages of up to 20; one is overdue. */
const service = ({ type, page }: { type: string; page: number }) =>
  done(null, type === '1' ? Array.from({ length: 20 }, (_, at) => row(`${page * 100 + at}`)) : [row('9')], {
    datalist1: [{ today: 45 }, { outTime: 1 }],
  });
const start = () => open('zuv/views/tracking/to_be_tracked_list', { [path]: service });

test('each period has its count and its pages, and is read again after a follow-up', async () => {
  const list = await start();
  expect(list.find('今天').textContent).toBe('45今天');
  for (let pull = 0; pull < 2; pull++) await list.tap('上拉显示更多');
  expect(list.text).toContain('没有更多数据了');
  await list.type('请输入客户姓名/电话', '王');
  await list.tap('已逾期');
  expect(list.sent(path)).toEqual([
    { search: '', type: '1', rows: 20, page: 1 },
    { search: '', type: '1', rows: 20, page: 2 },
    { search: '', type: '1', rows: 20, page: 3 },
    { search: '王', type: '99', rows: 20, page: 1 },
  ]);
  expect(list.text).toMatch(/客户9 先生概率：0%二网.*最后回访日期： ?没有更多/);
  await list.hear('refreshTrackList', { newFlag: '0' });
  expect(list.sent(path)[4]).toEqual(list.sent(path)[3]);
});

test('a tap on an opportunity leads to its follow-ups, a tap on its number only calls', async () => {
  const list = await start();
  await list.tap('已逾期');
  await list.tap('拨打 1389');
  expect(list.phone.called).toEqual(['1389']);
  expect(list.phone.opened).toEqual([]);
  await list.tap('客户9');
  expect(list.phone.opened).toMatchObject([
    {
      id: 'zuv/views/business_opportunity/business_opportunity_main',
      params: { initSubUrl: 'tracking_list', cusID: '9', cusName: '客户9', cusMobile: '1389', jumpInfo: '1' },
    },
  ]);
});

test('a saved opportunity changes its own row', async () => {
  const list = await start();
  // The reply brings no id: the row keeps its own.
  list.phone.replies[readRow] = done(null, [row('', { vCusName: '改名后', settle: '分期付款' })]);
  await list.hear('refreshTrackAcountList', { cusID: '9' });
  expect(list.sent(readRow)).toEqual([]);
  await list.hear('refreshTrackAcountList', { cusID: '101' });
  expect(list.text).toMatch(/客户100.*改名后 先生概率：0%贷.*客户102/);
  list.phone.replies[readRow] = done(null, []);
  await list.hear('refreshTrackAcountList', { cusID: '101' });
  expect(list.text).toContain('改名后');
});
