import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';
import { barText } from '../../voices/charts';

const path = '/BillTest/getVoiceEchartsList';
const feedback = { name: '1日-7日', total: 5, haveFeedback: 3, noFeedback: 2, vType: '01', vBeginDate: '2026-03-01' };
const level = { name: 'A级', nCount: 4, vType: '02', vCode: 'A' };

test.each([
  ['0', ''],
  [12345, '1234\n5'],
])('a bar of %s says %j', (value, text) => expect(barText(value)).toBe(text));

test('a tap on a part of a bar or on a slice opens its work orders', async () => {
  const replies = { [path]: done(null, null, { vDataList: [feedback], vDataList1: [level, { name: 'B级' }] }) };
  const page = await open('crm/views/customerVoice/voice_search', replies, { now: '2026-03-20T08:00' });
  expect(page.sent(path)).toEqual([{ vBeginDate: '2026-03', vEndDate: '2026-03' }]);
  expect(page.text).toMatch(/信息级别分类.*A级4 100%B级/);
  expect(page.text).not.toContain('来源分类');
  const { getInstanceByDom } = await import('../../../common/charts/echarts');
  const tap = (label: string, series: number) => {
    const chart = getInstanceByDom(page.find(label, '.chart-area'))!;
    const [data] = (chart.getOption().series as { data: object[] }[])[series]!.data;
    (chart as unknown as { trigger: (event: string, item: object) => void }).trigger('click', { data });
  };
  tap('客户声音反馈状态统计', 1);
  tap('信息级别分类', 0);
  expect(page.phone.opened).toMatchObject(
    [
      { beginDate: '2026-03-01', endDate: '2026-03', vSearchCode: '02', vSearchItem: '01' },
      { beginDate: '2026-03', endDate: '2026-03', vSearchCode: 'A', vSearchItem: '02' },
    ].map((params) => ({ id: 'crm/views/workbill/orderlist_voice', params })),
  );
});

test('a month without voices says so, and a failed one can be asked for again', async () => {
  const page = await open('crm/views/customerVoice/voice_search', { [path]: refused('系统繁忙') });
  await page.tap('确定');
  page.phone.replies[path] = done();
  await page.tap('重新加载');
  expect(page.text).toContain('暂无数据！');
});
