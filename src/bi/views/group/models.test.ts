import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';
import type { Figure } from '../../../common/charts/numbers';
import type { KeyModelsId } from '../../group/key_models';

const texts = (selector: string) => [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const maker = {
  dateValue: '20240304',
  areaName: '西部',
  areaValue: '西部',
  nav_active_code: 'QY',
  nav_active_name: '牵引',
  companyflage: '1',
  ZUV_ZOR_UserID: '0',
};
const dealer = {
  ...maker,
  ZUV_ZOR_UserID: '9501',
  dealerid: '0',
  dealeridName: '全部',
  ndealerid: '11',
  zy_ndealerid: 12,
};
const user = { userinfo: { userid: '9501', companyid: '' }, bussinessinfo: [{ VBLOCID: 77 }] };
const start = (name: string, service: string, data: object, amountType: object, UserInfo_ZOR: object = user) =>
  open(
    `bi/views/group/detail_${name}_top` as KeyModelsId,
    { [service]: done(data) },
    { params: { amountType }, records: { UserInfo_ZOR }, now: '2024-05-07' },
  );

const path = '/SalQuery/GetDETAILDataByQueryType';
const model = { name: '岚川480 牵引车6×4', day: 3, month: 41, year: '260' };
const target = (name: string, nPropSaled: Figure, ncompleted: Figure, nhb: Figure) => ({
  name,
  value: 41,
  ntask: 50,
  nPropSaled,
  ncompleted,
  nhb,
});

test('key models and their targets follow the selection; an answer without models leaves none on the page', async () => {
  const block = {
    DAYMONTHYEAR_ECHART: [model],
    VALUE_NTASK_ECHAET: [target('A', 44, '82.0', -2.3), target('B', 0, 0, '0'), target('C', 0, 12, 0)],
  };
  const page = await start('AAK', path, { AAK_TOP: block }, { ...maker, content_select: 'AAK' });
  expect(texts('h1')).toEqual(['牵引-西部重点车型']);
  expect(texts('h3')).toEqual([model.name, 'A', 'B', 'C']);
  expect(texts('dd')).toEqual(['44%', '82.0%', '-2.3%', '-', '-', '-', '0%', '12%', '0%']);

  // The event names a dealer's user, but the maker's staff opened the screen: the figures stay theirs.
  const east = { ...dealer, dateValue: '', companyflage: '', areaName: '东区', areaValue: '', content_select: 'AAK' };
  page.phone.replies[path] = done({ AAK_TOP: { DAYMONTHYEAR_ECHART: [], VALUE_NTASK_ECHAET: [target('D', 1, 1, 1)] } });
  await page.hear('refreshPage', { amounmtType: east });
  expect([texts('h1'), texts('h3')]).toEqual([['牵引-东区重点车型'], ['D']]);
  page.phone.replies[path] = done({ AAK_TOP: { DAYMONTHYEAR_ECHART: [], VALUE_NTASK_ECHAET: [] } });
  await page.hear('refreshPage', { amounmtType: { ...maker, content_select: 'STD' } });
  expect([texts('h3'), page.text.includes('暂无信息')]).toEqual([[], true]);
  page.phone.replies[path] = refused('没有权限');
  await page.hear('refreshPage', { amounmtType: maker });
  expect(page.box).toBe('没有权限');

  const west = { vYmd: '20240304', ncompanyflage: '1', vpx: 'QY', vtype: '西部' };
  expect(page.sent(path)).toEqual([
    { vQueryType: 'AAK_TOP', ...west },
    { vQueryType: 'AAK_TOP', vYmd: '20240507', ncompanyflage: 0, vpx: 'QY', vtype: '东部' },
    { vQueryType: 'STD_TOP', ...west },
    { vQueryType: 'AAK_TOP', ...west },
  ]);
});

/** Only the maker's staff ask by area, and with it by company. */
const byArea = { ncompanyflage: '1', vtype: '西部' };
const own = { nopratorid: '9501', ndealerid: '11', zy_ndealerid: 12, vcompanyid: '-1' };
test.each([
  ['order', maker, 'ORD_TOP', '', byArea],
  ['scheduling', { ...maker, pla_type_code: 'ydd' }, 'PLA_TOP', 'N', { ...byArea, vplatype: 'ydd' }],
  ['scheduling', { ...maker, pla_type_code: '' }, 'PLA_TOP', 'N', { ...byArea, vplatype: 'pc' }],
  ['scheduling', { ...dealer, pla_type_code: 'ydd' }, 'PLA_TOP', 'ZUV_ZY', own],
])('%s: whose key models, and no targets (%j)', async (name, selection, vQueryType, ending, who) => {
  const block = { DAYMONTHYEAR_ECHART: [model], VALUE_NTASK_ECHAET: [target('A', 1, 2, 3)] };
  const amountType = { ...selection, content_select: name };
  const page = await start(name, path + ending, { [vQueryType]: block }, amountType);
  expect(texts('h3')).toEqual([model.name]);
  expect(page.sent(path + ending)).toEqual([{ vQueryType, vYmd: '20240304', vpx: 'QY', ...who }]);
});

test('a dealer whom field sales do not know sees nothing, and nothing is asked', async () => {
  const page = await start('STD', `${path}ZUV_ZY`, {}, dealer, { userinfo: {} });
  expect([page.text.includes('暂无信息'), page.sent(`${path}ZUV_ZY`)]).toEqual([true, []]);
});
