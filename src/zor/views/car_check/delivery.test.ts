import { expect, test } from 'vitest';
import { done, open, refused, type Scripted } from '../../../../test/driver';

const counts = '/TrackingVehicle/GetVehicleDeliveryCount';
const dict = '/TrackingVehicle/GetVehicleDeliveryDict';
const office = { ORGTYPE: 'A10', PARENTID: '10', BUSSINESSID: '1011' };
const dealer = { ORGTYPE: 'B10', BUSSINESSID: '2001', VBLOCID: '51' };
const chairman = { vpost: [{ vPostCode: 59 }] };

test.each([
  ['the maker', [{ ...office, PARENTID: '0' }], {}, '01', '1011'],
  ['an office, named last', [dealer, office], chairman, '02', '1011'],
  ["a dealer group's chairman", [office, dealer], chairman, '03', '51'],
  ['a dealer of a group', [dealer], { vpost: [{ vPostCode: '01' }] }, '04', '2001'],
  ['a chairman without a group', [{ ...dealer, VBLOCID: '' }], chairman, '04', '2001'],
  ['somebody else', [{ ORGTYPE: 'C10' }], {}, '', ''],
])('%s has his own role', async (_, bussinessinfo, user, vRoleType, vRoleID) => {
  const records = { UserInfo_ZOR: { userinfo: {}, bussinessinfo }, System_UserInfo: user };
  const page = await open('zor/views/car_check/delivery_home', {}, { records });
  const child = (id: string) => ({ id: `zor/views/car_check/${id}`, params: { vRoleType, vRoleID } });
  await page.tap('车辆品系');
  expect(page.phone.opened).toMatchObject([child('delivery_statistics'), child('delivery_strain')]);
});

test('closing the other pages keeps the tab in view, and a closed one opens anew', async () => {
  const records = { UserInfo_ZOR: { userinfo: {}, bussinessinfo: [office] } };
  const page = await open('zor/views/car_check/delivery_home', {}, { records });
  await page.tap('车辆品系');
  await page.hear('closeOtherPages');
  await page.tap('交付环节');
  await page.tap('车辆品系');
  expect(page.phone.closed).toEqual(['zor/views/car_check/delivery_statistics']);
  expect(page.phone.opened.length).toBe(3);
});

test('without a user of field sales, the home says so and closes', async () => {
  const page = await open('zor/views/car_check/delivery_home');
  expect([page.box, page.phone.opened]).toEqual(['未获取到ZOR信息！', []]);
  await page.tap('确定');
  expect(page.phone.closed.length).toBe(1);
});

const own = { VROLETYPE: '02', VROLEID: '1011', VNAME: '山东商代处' };
const below = { VROLETYPE: '04', VROLEID: '2001', VNAME: '泉城重卡' };
const reply = done({ vDRKCount: 17, vDRKList: [{ text: '03-05', value: 17 }] });

const startStrain = (organisations: Scripted = done({ dictList: [own, below] })) =>
  open(
    'zor/views/car_check/delivery_strain',
    { [dict]: organisations, [counts]: reply },
    { params: { vRoleType: '02', vRoleID: '1011' } },
  );

test('who chooses an organisation sees its counts, and the lists behind them', async () => {
  const page = await startStrain();
  await page.tap('待入基地17 辆');
  await page.tap('组织');
  await page.tap('泉城重卡');
  await page.tap('载货');
  await page.tap('二次发运0 辆');
  expect(page.sent(counts)).toEqual([
    { vRoleType: '02', vRoleID: '1011', vSeriesCode: 'QY' },
    { vRoleType: '04', vRoleID: '2001', vSeriesCode: 'QY' },
    { vRoleType: '04', vRoleID: '2001', vSeriesCode: 'ZH' },
  ]);
  expect(page.phone.opened).toMatchObject([
    {
      id: 'zor/views/car_check/delivery_dealer_list',
      params: {
        vRoleType: '02',
        vRoleID: '1011',
        title: '牵引—山东商代处—',
        vSeriesCode: 'QY',
        vPointCode: '00',
      },
    },
    { id: 'zor/views/car_check/delivery_dealer_detail', params: { title: '载货—泉城重卡—二次发运', vPointCode: '04' } },
  ]);
});

test('organisations that could not be read are asked for again', async () => {
  const page = await startStrain(refused('查询超时'));
  await page.tap('确定');
  page.phone.replies[dict] = done({ dictList: [own] });
  await page.tap('重新加载');
  expect(page.text).toContain('待入基地17 辆');
});

test('the counts of one family go when those of the next fail', async () => {
  const page = await startStrain();
  expect(page.text).toContain('17');
  page.phone.replies[counts] = refused('查询超时');
  await page.tap('自卸');
  expect([page.box, page.text]).toEqual(['查询超时', expect.not.stringContaining('17')]);
});

test.each([
  ['04', '待入基地', 'delivery_dealer_detail', []],
  ['', '待入基地', 'delivery_dealer_list', []],
  ['01', '全部—待入基地', 'delivery_dealer_list', [{ vType: '01', vID: '7' }]],
])('role "%s" without organisations', async (vRoleType, title, list, asked) => {
  const params = { vRoleType, vRoleID: '7' };
  const page = await open(
    'zor/views/car_check/delivery_statistics',
    { [dict]: done({}), [counts]: done({}) },
    { params },
  );
  await page.tap('待入基地0 辆');
  expect([page.sent(dict), page.sent(counts)]).toEqual([asked, [{ ...params, vSeriesCode: '' }]]);
  expect(page.phone.opened).toEqual([
    expect.objectContaining({
      id: `zor/views/car_check/${list}`,
      params: { ...params, title, vPointCode: '00', parent_id: 'zor/views/car_check/delivery_statistics' },
    }),
  ]);
});

test("the maker's counts by office and by dealer lead to their vehicles", async () => {
  const path = '/TrackingVehicle/GetVehicleDeliveryCountList';
  const params = { vRoleType: '01', vRoleID: '10', title: '全部—待入基地', vPointCode: '00' };
  const rows = done(null, [{ NORGAN: '7', VORGANNAME: '某组织', NCOUNT: 3 }]);
  const page = await open('zor/views/car_check/delivery_dealer_list', { [path]: rows }, { params });
  page.find('某组织', '.entry').click();
  await page.tap('经销商');
  page.find('某组织', '.entry').click();
  expect(page.sent(path).map(({ vQureyType, vSeriesCode }) => [vQureyType, vSeriesCode])).toEqual([
    ['01', ''],
    ['02', ''],
  ]);
  const opened = page.phone.opened.map(({ params: { vRoleType, vRoleID } }) => [vRoleType, vRoleID]);
  expect(opened).toEqual([
    ['02', '7'],
    ['04', '7'],
  ]);
});
