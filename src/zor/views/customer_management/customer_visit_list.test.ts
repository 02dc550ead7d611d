import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const path = '/KeyAccountVisit/GetKAList';
const dictionary = ['06 E', '03 A', '05 AAA', '06 D'].map((entry) => {
  const [VDICTCHILD, VDICTCHILDNAME] = entry.split(' ');
  return { VDICTCHILD, VDICTCHILDNAME };
});
const cityList = [
  { value: '37', text: '山东省', children: [{ value: '3701', text: '济南市' }] },
  { value: '13', text: '河北省' },
];
const replies = {
  '/SysCommon/GetDictionaryByCode': done(null, dictionary),
  '/KeyAccountVisit/GetProvinceCityForKA': done({ cityList }),
  [path]: done(null, [{ VKAID: '81', VKANAME: '济南远通物流' }]),
};
/** Of two dealers, the last one counts. */
const organisations = [
  { ORGTYPE: 'B10', PARENTID: '1', BUSSINESSID: '2001' },
  { ORGTYPE: 'B10', PARENTID: '1', BUSSINESSID: '2002' },
];
const start = (vOprtType: string) =>
  open('zor/views/customer_management/customer_visit_list', replies, {
    params: { MenuParam: JSON.stringify({ vOprtType }) },
    records: { UserInfo_ZOR: { userinfo: { userid: '9501' }, bussinessinfo: organisations } },
  });

test('each choice and each changed visit asks anew; a tap begins a visit', async () => {
  const list = await start('0');
  expect(list.sent(path)).toEqual([]);
  await list.tap('城市');
  expect(list.box).toBe('请先选择省！');
  await list.tap('确定');
  await list.tap('省份');
  await list.tap('山东省');
  await list.tap('城市');
  await list.tap('济南市');
  await list.tap('客户级别');
  // Of two levels that share a code, the first is not offered.
  const levels = [...document.querySelectorAll('[role=option]')].map(({ textContent }) => textContent);
  expect(levels).toEqual(['全部', 'AAA', 'A', 'D']);
  await list.tap('AAA');
  await list.tap('省份');
  await list.tap('河北省');
  const first = { vZorDealerId: '2002', vKALevel: '', vProvinceID: '37', vCityID: '', vKAName: '' };
  expect(list.sent(path)).toEqual([
    first,
    { ...first, vCityID: '3701' },
    { ...first, vCityID: '3701', vKALevel: '05' },
    { ...first, vProvinceID: '13', vKALevel: '05' },
  ]);
  await list.tap('济南远通物流');
  expect(list.phone.opened.at(-1)).toMatchObject({
    id: 'zor/views/customer_management/editVisit',
    params: { vKAID: '81', vZorDealerId: '2002', editType: '01', vOprtType: '0' },
  });
  await list.hear('updateList');
  expect(list.sent(path)).toHaveLength(5);
});

test('what was found stays when the next question fails', async () => {
  const list = await start('1');
  await list.tap('查询');
  list.phone.replies[path] = refused('查询失败');
  await list.type('请输入客户名称', '远通');
  await list.tap('查询');
  expect(list.sent(path)).toMatchObject([{ vZorDealerId: '' }, { vKAName: '远通' }]);
  expect([list.box, list.text.includes('济南远通物流')]).toEqual(['查询失败', true]);
});
