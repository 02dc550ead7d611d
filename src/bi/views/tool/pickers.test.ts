import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

type Picker = 'all_select' | 'select' | 'date';
const companies = [
  { VDICTCHILD: '0', VDICTCHILDNAME: '全国' },
  { VDICTCHILD: '1', VDICTCHILDNAME: '岚川' },
];
const dictionary = { '/SysCommon/GetDictionaryByCode': done(null, companies) };
const offices = [
  { ID: 7, VLONGTEXT: '山东商代处' },
  { ID: 8, VLONGTEXT: '河北商代处' },
];
const plans = [
  { data_options: 'pc', text: '排产' },
  { data_options: 'ydd', text: '预订单' },
];
const asked = (selectType: string, data: unknown, value = '') => ({
  amountType: { selectType, data, value, pageId: 'asker' },
});

test.each<[picker: Picker, params: object, marked: string | undefined, tap: string, event: string, detail: object]>([
  [
    'all_select',
    { areaType: '8', areaTypeList: offices, areaOff: '-46' },
    '河北商代处',
    '山东商代处',
    'setAreaType',
    { area: '7', areaName: '山东商代处', dataOff: '-46' },
  ],
  [
    'all_select',
    { dealer: '0', dealerList: companies, curDate: '2024-02' },
    '全国',
    '全国',
    'setDealer',
    { dealer: '0', dealerName: '全国' },
  ],
  [
    'all_select',
    { pxType: 'QY', pxTypeList: [{ CODE: 'QY', VALUE: '牵引' }] },
    '牵引',
    '牵引',
    'setPXType',
    { px: 'QY', pxName: '牵引' },
  ],
  [
    'all_select',
    { finArea: '华北', finList: [{ ID: '1', NAME: '华北' }] },
    undefined,
    '华北',
    'setFinArea',
    { id: '1', name: '华北' },
  ],
  ['all_select', { curDate: '2024-02' }, '2月', '2024-01', 'setDate', { curDate: '2024-01' }],
  [
    'select',
    asked('group_area', plans),
    undefined,
    '预订单',
    'setAmountType',
    { amountType: 'ydd', amountTypeName: '预订单', selectType: 'group_area' },
  ],
  [
    'select',
    asked('header_salcompany', {}, '2'),
    '北屿',
    '轻卡',
    'setAmountType',
    { amountType: '3', amountTypeName: '轻卡', selectType: 'header_salcompany' },
  ],
  ['select', { dealer: '1' }, '岚川', '全国', 'setDealer', { dealer: '0', dealerName: '全国' }],
  ['select', { curDate: '2024-02' }, '2月', '2024-01', 'setDate', { curDate: '2024-01' }],
  [
    'date',
    { amountType: { name: '', pageId: 'asker' } },
    '3月',
    '2024-03',
    'setdate',
    { amountType: '202403', amountTypeName: '2024-03', amounttypeDate: '20240301' },
  ],
])('%s %o', async (picker, params, marked, tap, event, detail) => {
  const page = await open(`bi/views/tool/${picker}`, dictionary, {
    params: { parent_id: 'asker', ...params },
    now: '2024-03-15',
  });
  expect(document.querySelector('.sui-poppicker-item.sui-active, .sui-cur.sui-active')?.textContent).toBe(marked);
  await page.tap(tap);
  expect(page.phone.fired).toEqual([{ id: 'asker', event, detail: expect.objectContaining(detail) }]);
  expect(page.phone.closed.length).toBe(1);
});

test('months to come are closed, and the way back answers nothing', async () => {
  const page = await open('bi/views/tool/date', {}, { params: { amountType: { name: '2024-03' } }, now: '2024-03-15' });
  expect(() => page.find('2024-04')).toThrow();
  await page.back();
  expect([page.phone.fired, page.phone.closed.length]).toEqual([[], 1]);
});

test.each<[Picker, Record<string, unknown>]>([
  ['all_select', { dealer: '', dealerList: companies }],
  ['select', { amountType: { data: [], pageId: 'asker' } }],
  ['select', {}],
])('%s with nothing to offer does not hold the taps: %o', async (picker, params) => {
  const page = await open(`bi/views/tool/${picker}`, dictionary, { params });
  expect(page.phone.closed.length).toBe(1);
});

test('without its companies, the list says why and goes', async () => {
  const page = await open(
    'bi/views/tool/select',
    { '/SysCommon/GetDictionaryByCode': refused('没有权限') },
    { params: { dealer: '1' } },
  );
  expect(page.box).toBe('没有权限');
  await page.tap('确定');
  expect(page.phone.closed.length).toBe(1);
});
