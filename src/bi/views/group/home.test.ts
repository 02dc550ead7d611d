import { expect, test } from 'vitest';
import { done, lost, open, refused } from '../../../../test/driver';

const dealer = '/SalQuery/GetDETAILDataByQueryTypeZUV';
const chairman = '/SalQuery/GetGroupDETAILDataByQueryTypeZUV';
const maker = '/SalQuery/GetDETAILDataByQueryType';
const makerData = '/SalQuery/GetHomeData';
const dealerData = '/SalQuery/GetHomeData_WG_ZT_NDMS';
const groupData = '/SalQuery/GetHomeData_WG_ZT_Group_NDMS';

const lines = (...codes: string[]) => codes.map((VALUE2) => ({ NAME: '李', VALUE: '5', TYPE: `${VALUE2}线`, VALUE2 }));
const entry = (data_options: string, text: string) => ({ data_options, text });
const both = [entry('0', '全部'), entry('11', '泉城重卡'), entry('12', '泉城专用车')];
const group = [entry('77', '齐鲁集团'), entry('11', '泉城重卡'), entry('21', '海川汽贸'), entry('31', '蒙山卡车')];
const makerCompanies = [{ DATA_OPTIONS: '1', TEXT: '岚川' }];
const areas = [entry('东部', '东部'), entry('西部', '西部')];
const env = (VPX: object[], VCOMPANYFLAG: object[], VAREA: object[] = areas) =>
  done({ PX_ENV: { VPX, VCOMPANYFLAG, VAREA } });

const figures = {
  STD_Echart: {
    current_day: [{ name: '今日', value: 12 }],
    current_month: [{ value: 1245 }, { value: '3000' }],
    echart: [{ name: '完成', value: 1245 }, { value: 155 }, { value: 3000 }],
  },
};
interface Who {
  mode?: string;
  post?: string;
  userinfo?: object;
  VBLOCID?: unknown;
  vCurYm?: string;
}
const who = ({ mode = 'ZUV', post = '03', userinfo = {}, VBLOCID = '', vCurYm = '2024-05' }: Who = {}) => ({
  params: { parent_id: 'bi/views/home', vCurYm, vSysMode: mode },
  records: {
    User_Menu: [{ menusub: [{ platform: 'ZOR', tdsloginname: 'D5' }] }],
    System_UserInfo: { userid: '5', username: '李', vpost: [{ vPostCode: post }] },
    UserInfo_ZOR: {
      userinfo: { userid: '95', usercode: 'D5', username: '李晓明', companyid: '11', ...userinfo },
      // Only the first organisation counts.
      bussinessinfo: [{ VBLOCID }, { ORGTYPE: 'B10', VBLOCID: '88' }],
    },
  },
  now: '2024-05-30T09:00:00',
});
const start = (replies: object, given?: Who) =>
  open(
    'bi/views/group/home',
    {
      [makerData]: done(figures),
      [dealerData]: done(figures),
      [groupData]: done(figures),
      ...replies,
    },
    who(given),
  );
const texts = (selector: string) => [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);

test('the maker looks at a line, an area and a month', async () => {
  const page = await start(
    { [maker]: env(lines('XX', 'ZX', 'QY'), makerCompanies) },
    { mode: 'ZOR', vCurYm: '2024-02' },
  );
  expect(page.sent(maker)).toEqual([
    { vQueryType: 'ENV', vYmd: '20240229', ncompanyflage: 0, vpx: 'QY', vtype: '东部' },
  ]);
  const VPX = lines('XX', 'ZX', 'QY');
  expect(JSON.parse(page.phone.records.get('$BI_PX_USERS')!)).toEqual([
    { ID: '5', NAME: '李', PX_DATA: { VPX, VCOMPANYFLAG: makerCompanies, VAREA: areas } },
  ]);
  // "XX" is no line that the page knows. It has no tab, but as the first line it is the one that is asked for.
  expect(texts('[role=tab]')).toEqual(['自卸', '牵引']);
  expect(page.text).toContain('今日 12');
  expect(page.text).toContain('月累计 1245目标 3000');
  expect(texts('dt')).toEqual(['总库存', '存销比', '总库存', '存销比']);
  // With a single company there is nothing to choose, so its name is no button.
  expect(() => page.find('岚川', 'button')).toThrow();

  await page.tap('区域 东部');
  expect(page.phone.opened.at(-1)).toMatchObject({
    id: 'bi/views/tool/select',
    params: { amountType: { selectType: 'group_area', value: '东部', data: areas, pageId: 'bi/views/group/home' } },
  });
  await page.hear('setAmountType', { amountType: '西部', amountTypeName: '西部', selectType: 'group_area' });
  await page.tap('牵引');
  await page.hear('setdate', { amountType: '202405', amountTypeName: '2024-05', amounttypeDate: '20240501' });
  expect(page.phone.fired).toEqual([{ id: 'bi/views/home', event: 'getCurYm', detail: { vCurYm: '2024-05' } }]);
  const asked = { ncompanyflage: '1', vpx: 'XX', vtype: '西部' };
  expect(page.sent(makerData)).toEqual([
    { ...asked, vYmd: '20240229', vtype: '东部' },
    { ...asked, vYmd: '20240229' },
    { ...asked, vYmd: '20240229', vpx: 'QY' },
    { ...asked, vYmd: '20240530', vpx: 'QY' },
  ]);

  await page.tap('排产');
  expect(page.phone.opened.at(-1)).toMatchObject({
    id: 'bi/views/group/detail_tab',
    params: {
      amountType: {
        dateName: '2024-05',
        dateValue: '20240530',
        areaName: '西部',
        areaValue: '西部',
        nav_active_code: 'QY',
        nav_active_name: '牵引',
        content_select: 'scheduling',
        companyflage: '1',
        ZUV_ZOR_UserID: '',
        dealerid: '',
        dealeridName: '',
        ndealerid: 0,
        zy_ndealerid: 0,
      },
    },
  });
});

test('a dealer looks at all his companies or one', async () => {
  const page = await start({ [dealer]: env(lines('ZY', 'QY'), both) }, { vCurYm: '2024-03' });
  expect(page.text).toContain('当前年月2024-03截至03-30');
  expect(texts('dt')).toEqual(['总库存', '存销比', '总库存', '存销比', '总库存', '总库存']);
  await page.tap('全部');
  expect(page.phone.opened.at(-1)!.params).toMatchObject({
    amountType: { selectType: 'header_salcompany_all_normal_zy', value: '0', data: both },
  });
  // Without a `selectType`, a choice is not for this page.
  const choice = { amountType: '12', amountTypeName: '泉城专用车' };
  await page.hear('setAmountType', choice);
  await page.hear('setAmountType', { ...choice, selectType: 'header_salcompany_all_normal_zy' });
  expect(page.text).not.toContain('截至');
  const asked = {
    vYmd: '20240331',
    noperatorid: '95',
    ndealerid: '11',
    zy_ndealerid: '12',
    vpx: 'ZY',
    vcompanyid: '11',
  };
  // The order is part of what is signed.
  expect(page.sent(dealerData).map((data) => JSON.stringify(data))).toEqual([
    JSON.stringify({ ...asked, vYmd: '20240330' }),
    JSON.stringify({ ...asked, ndealerid: '12', zy_ndealerid: 0 }),
  ]);
  await page.tap('STD');
  expect(page.phone.opened.at(-1)!.params).toMatchObject({
    amountType: {
      areaName: '',
      areaValue: '-1',
      companyflage: '12',
      dealerid: '12',
      dealeridName: '泉城专用车',
      ZUV_ZOR_UserID: '95',
      ZUV_ZOR_UserCode: 'D5',
      ndealerid: '11',
      zy_ndealerid: '12',
    },
  });
});

test('a chairman looks at his group or one of its dealers', async () => {
  const page = await start({ [chairman]: env(lines('QY', 'ZH'), group) }, { post: '59', VBLOCID: 77 });
  expect(page.sent(chairman)).toEqual([
    { vQueryType: 'NENV', vYmd: '20240530', nopratorid: '95', ndealerid: 77, vpx: 'QY', vcompanyid: '11' },
  ]);
  const choose = (amountType: string) =>
    page.hear('setAmountType', {
      amountType,
      amountTypeName: amountType,
      selectType: 'header_salcompany_all_normal_zy',
    });
  await choose('21');
  await page.tap('载货');
  await choose('77');
  const asked = { vYmd: '20240530', noperatorid: '95', vcompanyid: '11' };
  expect(page.sent(groupData)).toEqual(['QY', 'ZH'].map((vpx) => ({ ...asked, ngdealerid: '77', vpx })));
  expect(page.sent(dealerData)).toEqual(
    ['QY', 'ZH'].map((vpx) => ({ ...asked, ndealerid: '21', zy_ndealerid: 0, vpx })),
  );
});

test.each<[string, Who, object]>([
  ['no chairman', { VBLOCID: 77 }, { vcompanyid: '11' }],
  ['no group', { post: '59', VBLOCID: 0 }, { vcompanyid: '11' }],
  ['no company', { post: '59', VBLOCID: 77, userinfo: { companyid: 0 } }, { vcompanyid: '-1' }],
])('%s: asks as a dealer', async (_, given, data) => {
  const page = await start({ [dealer]: env(lines('QY'), both) }, given);
  expect(page.sent(dealer)).toEqual([
    { vQueryType: 'NENV', vYmd: '20240530', nopratorid: '95', ndealerid: 0, vpx: 'QY', ...data },
  ]);
});

test.each<[string, Who, object, string]>([
  ['all companies of a dealer', {}, { [dealer]: env(lines('ZH'), both) }, '泉城重卡-载货'],
  ['one company', {}, { [dealer]: env(lines('ZH'), both.slice(2)) }, '泉城专用车-载货'],
  ['a group', { post: '59', VBLOCID: '77' }, { [chairman]: env(lines('ZH'), group) }, '齐鲁集团-载货'],
  ['the maker', { mode: 'ZOR' }, { [maker]: env(lines('ZH'), makerCompanies) }, '岚川-载货'],
])('%s with one line: the title says it and asks again', async (_, given, replies, title) => {
  const page = await start(replies, given);
  expect(texts('[role=tab]')).toEqual([]);
  await page.tap(title);
  const asked = [makerData, dealerData, groupData].flatMap((path) => page.sent(path));
  expect(asked).toEqual([asked[0], asked[0]]);
  expect(asked[0].vpx).toBe('ZH');
});

const nothing = '你没有任何品系，以及商代处授权！';
const noOffice = '您没有商代处授权！';
test.each<[mode: string, given: object, message: string]>([
  ['ZOR', env([], [], []), nothing],
  ['ZOR', env([], []), noOffice],
  ['ZOR', env(lines('QY'), makerCompanies, []), noOffice],
  ['ZOR', env([], makerCompanies), ''],
  ['ZUV', env([], []), nothing],
  ['ZUV', env(lines('QY'), [], []), noOffice],
  ['ZUV', env(lines('QY'), []), ''],
  ['ZUV', done(), nothing],
])('without rights (%s) there is nothing to tap', async (mode, reply, message) => {
  const page = await start({ [maker]: reply, [dealer]: reply }, { mode });
  expect(page.box).toBe(message);
  // Only the way back can be tapped: a button without text.
  expect(texts('.page button:not(:disabled)')).toEqual(['']);
  expect(texts('button:disabled').slice(-4)).toEqual(['牵引', '载货', '自卸', '专用']);
  expect(page.text).toContain('月累计 -目标 -');
  expect([...page.sent(makerData), ...page.sent(dealerData)]).toEqual([]);
});

test.each<[string, Who]>([
  ['mode', { mode: '' }],
  ['post', { post: '' }],
  ['field-sales id', { userinfo: { userid: null } }],
])('without a %s nothing is asked', async (_, given) => {
  const page = await start({}, given);
  expect([page.phone.asked, page.box]).toEqual([[], '']);
  expect(page.text).toContain('暂无授权');
});

test('a field-sales user who is late is waited for, and nothing is asked without him', async () => {
  const { params, records, now } = who();
  const { UserInfo_ZOR: user, ...others } = records;
  const replies = { [dealer]: env(lines('QY'), both), [dealerData]: done(figures) };
  const page = await open('bi/views/group/home', replies, { params, now, records: others });
  expect(page.text).toContain('正在获取用户信息');
  page.phone.records.set('getZORUserCallBack', '{"Status":"3","ErrMsg":"网络异常"}');
  await page.wait();
  expect(page.text).toContain('获取用户信息失败：网络异常');
  await page.tap('重新加载');
  expect(page.phone.fired).toMatchObject([{ detail: { UserName: 'D5' } }, { detail: { UserName: 'D5' } }]);
  expect(page.phone.asked).toEqual([]);
  page.phone.records.set('UserInfo_ZOR', JSON.stringify(user));
  await page.wait();
  expect(page.sent(dealer)).toMatchObject([{ nopratorid: '95' }]);
  expect(page.text).toContain('今日 12');
});

test('what failed can be asked for again', async () => {
  const page = await start({ [dealer]: lost });
  await page.tap('确定');
  page.phone.replies[dealer] = env(lines('QY', 'ZH'), both);
  page.phone.replies[dealerData] = refused('没有数据');
  await page.tap('重新加载');
  expect(page.box).toBe('没有数据');
  await page.tap('确定');
  // The screen with the details loads its own figures, so it opens although these are missing.
  await page.tap('排产');
  expect(page.phone.opened).toMatchObject([{ params: { amountType: { content_select: 'scheduling' } } }]);
  page.phone.replies[dealerData] = done(figures);
  await page.tap('载货');
  expect(page.text).toContain('今日 12');
});
