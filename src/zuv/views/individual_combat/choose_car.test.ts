import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const items = (...names: string[]) => names.map((name, at) => ({ code: `0${at + 1}`, name }));
const lists = {
  seriesList: items('岚川', '北屿'),
  cabList: items('高顶双卧'),
  driveTypeList: items('6×4', '4×2'),
  emissionList: items('国六'),
};
const dictionary = '/BusinessOpport/GetDictForChooseCar';
const conditions = 'zuv/views/individual_combat/intelligent_choose_car';

test('required conditions begin with the first of their list, after a reset too, and all go on as names', async () => {
  const screen = await open(conditions, { [dictionary]: done(lists) });
  // A second tap on a condition leaves it chosen.
  for (const name of ['4×2', '4×2', '国六', '国六']) await screen.tap(name);
  await screen.type('马力(PS)', '46a0');
  await screen.type('速比', '4.1119');
  await screen.tap('确定');
  const { params } = screen.phone.opened[0]!;
  const chosen = { strainName: '岚川', platformName: '高顶双卧', driveName: '4×2', dischargeName: '国六' };
  expect(params).toMatchObject({ ...chosen, horsepower: '460', speedRatio: '4.111' });
  await screen.type('速比', '');
  expect(screen.toasts).toEqual(['请输入正确的数字！']);
  await screen.tap('重置');
  await screen.tap('确定');
  expect(screen.phone.opened[1]!.params).toMatchObject({ driveName: '6×4', dischargeName: '', horsepower: '' });
});

test('without a list its choice is missing, without a reply it can be asked for again', async () => {
  const screen = await open(conditions, { [dictionary]: refused('无权限') });
  expect(screen.box).toBe('无权限');
  await screen.tap('确定');
  screen.phone.replies[dictionary] = done({ ...lists, seriesList: null, emissionList: undefined });
  await screen.tap('重新加载');
  await screen.tap('确定');
  expect([screen.toasts, screen.phone.opened]).toEqual([['请选择品系！'], []]);
});

const query = '/BusinessOpport/GetChooseCarDetailList';
const truck = { carModelValue: '岚川480', chassisNum: 'LZ123456', tripMileage: '1280.5', bsx: 'RC12' };
const user = { vCompanyDealer: 'D3701', companyname: '泉城重卡' };
const results = (record: object) =>
  open(
    'zuv/views/individual_combat/choose_car_detail',
    { [query]: done({ vehicleList: [truck] }) },
    { params: { strainName: '岚川' }, records: { System_UserInfo: record } },
  );

test("the trucks are the dealer's own or everybody's, and a refusal leaves what was shown", async () => {
  const screen = await results(user);
  expect(screen.text).toMatch(/泉城重卡.*岚川480.*3456 \/.*1280\.5/);
  await screen.tap('查看详情');
  expect(screen.text).toContain('变速箱厂家及型号RC12');
  await screen.tap('泉城重卡');
  screen.phone.replies[query] = refused('忙');
  await screen.tap('全国');
  expect(screen.box).toBe('忙');
  expect(screen.text).toMatch(/^泉城重卡.*岚川480/);
  await screen.tap('确定');
  await screen.tap('泉城重卡');
  screen.phone.replies[query] = done({});
  await screen.tap('全国');
  expect(screen.text).toMatch(/^全国.*暂无信息/);
  expect(screen.sent(query).map(({ searchCode }) => searchCode)).toEqual(['D3701', undefined, undefined]);
});

test('a user without a dealer code can still ask nationwide', async () => {
  const screen = await results({ companyname: '素衡' });
  expect([screen.box, screen.sent(query)]).toEqual(['未获取到ZOR经销商信息！', []]);
  await screen.tap('确定');
  await screen.tap('素衡');
  await screen.tap('全国');
  expect(screen.text).toContain('岚川480');
});
