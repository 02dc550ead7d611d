import { expect, test } from 'vitest';
import { done, open } from '../../../../test/driver';

const audit = '/KeyAccountVisit/GetKAVisitCheckList';
const record = '/KeyAccountVisit/GetKAVisitList';
const states = ['00 录入', '10 提交', '15 驳回', '20 一审通过', '40 确认'].map((entry) => {
  const [VDICTCHILD, VDICTCHILDNAME] = entry.split(' ');
  return { VDICTCHILD, VDICTCHILDNAME };
});
const visits = ['10', '40'].map((VFINISHSTATE) => ({
  ID: `6${VFINISHSTATE}`,
  VKANAME: `客户${VFINISHSTATE}`,
  VFINISHSTATE,
}));
const start = (name: 'visit_audit_list' | 'visit_record_list', path: string, ORGTYPE: string, PARENTID = '10') =>
  open(
    `zor/views/customer_management/${name}`,
    { '/SysCommon/GetDictionaryByCode': done(null, states), [path]: done(null, visits) },
    {
      records: {
        UserInfo_ZOR: { userinfo: { userid: '601' }, bussinessinfo: [{ ORGTYPE, PARENTID, BUSSINESSID: '1011' }] },
      },
      now: '2026-03-31T08:00:00',
    },
  );
const month = { vBeginDate: '2026-03-01', vEndDate: '2026-03-31' };

test.each([
  ['0', '01'],
  ['10', '02'],
])('a reviewer whose organisation has the parent %s is sent as type %s', async (parent, vBussinessType) => {
  const list = await start('visit_audit_list', audit, 'A10', parent);
  expect(list.sent(audit)).toEqual([
    { vZorUserID: '601', vBussinessType, vBussinessID: '1011', vFinishState: '10', ...month, vKAName: '' },
  ]);
  await list.tap('客户10');
  await list.tap('客户40');
  const common = { editType: '03', vOprtType: '1', vBussinessType };
  expect(list.phone.opened.map(({ params }) => params)).toMatchObject([
    { vVisitID: '610', ...common },
    { vVisitID: '640', ...common },
  ]);
});

test('a dealer looks through thirty days of his visits', async () => {
  const list = await start('visit_record_list', record, 'B10');
  const all = { vZorDealerId: '1011', vKAName: '', ...month, vFinishState: '' };
  expect(list.sent(record)).toEqual([all]);
  await list.tap('拜访单状态');
  expect([...document.querySelectorAll('[role=option]')].map((one) => one.textContent)).toEqual([
    '全部',
    '录入',
    '提交',
    '驳回',
    '确认',
  ]);
  await list.tap('驳回');
  expect(list.sent(record)).toHaveLength(1);
  await list.tap('查询');
  await list.tap('起始日期 2026-03-01');
  await list.tap('向前');
  await list.tap('2026-02-28');
  await list.tap('查询');
  expect(list.toasts).toEqual(['只能查询30天内的数据！']);
  // After a change on another screen the list is read again, though its period is too long for a search.
  await list.hear('updateList');
  expect(list.sent(record)).toEqual([
    all,
    { ...all, vFinishState: '15' },
    { ...all, vFinishState: '15', vBeginDate: '2026-02-28' },
  ]);
});
