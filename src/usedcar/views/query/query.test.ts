import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const path = '/PublishBill/GetPublishBillForQuery';
const offers = (count: number) =>
  Array.from({ length: count }, (_, at) => ({
    VRELEASEDOCNO: `FB${at}`,
    PKEY: '',
    OCARTYPECODE: `车型${at}`,
    OSOUPCODE: '480',
    SALPRICE: 12,
    INFOSOURCE: 'APP',
    DFIRSTREG: '2021',
    LETNORM: '国六',
    TRADINGADDR: '',
    VDEALERNAME: '',
    PUBLISHNUM: at,
  }));
const empty = {
  vQueryondition: '',
  rows: 20,
  page: 1,
  vVehicleType: '',
  SeriesCode: '',
  PriceBegin: '',
  PriceEnd: '',
  DriveCode: '',
  AgeBegin: '',
  AgeEnd: '',
  VFuelClass: '',
  LetNorm: '',
  nMileBegin: '',
  nMileEnd: '',
  publishStatus: '',
  SoupCodeBegin: '',
  SoupCodeEnd: '',
};
const start = () =>
  open('usedcar/views/query/query_car_list', {
    [path]: ({ page }: { page: number }) => done({ count: 43 }, offers(page < 3 ? 20 : 3)),
    '/PublishBill/GetCarTypeName': done(null, [{ OSERIESNAME: '牵引车' }, { OSERIESNAME: '自卸车' }]),
    '/PublishBill/GetManufacturer': refused('没有权限'),
  });
type Screen = Awaited<ReturnType<typeof start>>;
const marked = () => [...document.querySelectorAll('.filter-bar > .is-set')].map(({ textContent }) => textContent);
const last = (list: Screen) => list.sent(path).at(-1);

test('the market is searched by names, and every page by the filters of its search', async () => {
  const list = await start();
  expect(Object.entries(last(list))).toEqual(Object.entries(empty));
  await list.tap('车型');
  await list.tap('自卸车');
  await list.tap('牵引车');
  await list.tap('车型');
  await list.tap('上拉显示更多');
  expect([last(list), marked()]).toEqual([{ ...empty, page: 2 }, []]);
  await list.type('搜索车型、经销商、地点', ' lc');
  await list.tap('搜索');
  expect([last(list), marked()]).toEqual([
    { ...empty, vQueryondition: ' LC', vVehicleType: '牵引车,自卸车' },
    ['车型'],
  ]);
});

test('a tick that no search has taken is forgotten when the panel opens again', async () => {
  const list = await start();
  await list.tap('车型');
  await list.tap('牵引车');
  await list.tap('搜索');
  await list.tap('车型');
  await list.tap('牵引车');
  await list.tap('车型');
  await list.tap('车型');
  expect(list.find('牵引车').getAttribute('aria-checked')).toBe('true');
});

test('a panel whose names are refused says why, and the back key closes it', async () => {
  const list = await start();
  await list.tap('厂商');
  expect(list.box).toBe('没有权限');
  await list.tap('确定');
  expect(document.querySelector('.filter-panel')).not.toBeNull();
  await list.back();
  expect(document.querySelector('.filter-panel')).toBeNull();
});

test('each truck says whether it is on the market, and opens by the number of its offer', async () => {
  const list = await start();
  expect(list.text).toMatch(
    /43辆.*车型0 480马力12万平台来源：APP已下架2021 \/ 国六车型1 480马力12万平台来源：APP已发布/,
  );
  await list.tap('车型7');
  expect(list.phone.opened).toMatchObject([
    { id: 'usedcar/views/query/query_car_details', params: { pbulishNo: 'FB7' } },
  ]);
});

test('a price from the list counts until the slider moves; a tap beside the panel resets only the slider', async () => {
  const list = await start();
  await list.tap('价格');
  await list.tap('20-50万');
  expect([last(list), marked()]).toEqual([{ ...empty, PriceBegin: '20', PriceEnd: '50' }, ['价格']]);
  await list.tap('价格');
  expect(list.text).toContain('20-50万元');
  document.querySelector<HTMLElement>('.filter-cover')!.click();
  await list.tap('搜索');
  expect(last(list)).toMatchObject({ PriceBegin: '20', PriceEnd: '50' });

  await list.tap('价格');
  list.find('价格二').dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowLeft', bubbles: true }));
  await list.tap('确定');
  expect(last(list)).toMatchObject({ PriceBegin: '20', PriceEnd: '49' });
  await list.tap('价格');
  document.querySelector<HTMLElement>('.filter-cover')!.click();
  await list.tap('搜索');
  expect([last(list), marked()]).toEqual([empty, []]);
});

/** The other filters, as their screen hands them back, and as it is opened with them. */
const chosen = {
  DriveCode: '6×4',
  Age: '1-3年',
  VFuelClass: '柴油',
  LetNorm: '国六',
  nMile: '10-30万公里',
  publishStatus: '下架',
  SoupCodeBegin: '300',
  SoupCodeEnd: '',
};
const params = {
  driver: '6×4',
  age: '1-3年',
  fuelType: '柴油',
  letNorm: '国六',
  mile: '10-30万公里',
  publishStatus: '下架',
  soupBegin: '300',
  soupEnd: '',
};

test('the other filters count, and go back to their screen when it opens again', async () => {
  const list = await start();
  await list.hear('moreBack', chosen);
  expect([last(list), marked()]).toEqual([
    {
      ...empty,
      DriveCode: '6×4',
      AgeBegin: '1',
      AgeEnd: '3',
      VFuelClass: '柴油',
      LetNorm: '国六',
      nMileBegin: 100000,
      nMileEnd: 300000,
      publishStatus: '02',
      SoupCodeBegin: '300',
    },
    ['更多'],
  ]);
  await list.tap('更多');
  expect(list.phone.opened).toMatchObject([{ id: 'usedcar/views/query/query_car_more', params }]);
});

const drives = '/EstimateUserinfo/GetDriverType';
const openMore = () =>
  open(
    'usedcar/views/query/query_car_more',
    { [drives]: done(null, [{ ODRIVECODE: '03', ODRIVENAME: '8×4' }]) },
    { params },
  );

test('the screen of the other filters shows what is chosen, and hands back a change or a reset', async () => {
  const more = await openMore();
  expect(more.text).toMatch(/6×4.*1-3年.*柴油.*国六.*10-30万公里.*下架.*300马力以上/);
  await more.tap('驱动形式');
  await more.tap('8×4');
  await more.tap('确定');
  expect(more.phone.fired.at(-1)).toMatchObject({ event: 'moreBack', detail: { ...chosen, DriveCode: '8×4' } });
  await more.tap('重置');
  await more.tap('确定');
  const none = Object.fromEntries(Object.keys(chosen).map((field) => [field, '']));
  expect(more.phone.fired.at(-1)!.detail).toEqual(none);
});

test('an empty answer leaves the choices that were offered before', async () => {
  const more = await openMore();
  await more.tap('驱动形式');
  await more.back();
  expect(more.text).not.toContain('8×4');
  more.phone.replies[drives] = done(null, []);
  await more.tap('驱动形式');
  await more.tap('8×4');
  await more.tap('确定');
  expect(more.phone.fired.at(-1)!.detail).toEqual({ ...chosen, DriveCode: '8×4' });
});

const info = '/PublishBill/GetAsseBillInfo';
const places = '/PublishBill/GetMaterialMessage';
const photo = '/FileAbout/DownloadAttachmentFile';
const details = (vehicle: object, photos: object = done(null, [])) =>
  open(
    'usedcar/views/query/query_car_details',
    { [info]: vehicle, [places]: photos, [photo]: done() },
    { params: { pbulishNo: 'FB1' } },
  );
const truck = {
  OCARTYPECODE: '岚川480',
  OSOUPCODE: '480',
  SALPRICE: '12',
  LSVTEL: '13805312277',
  VEHICLEINTRO: '无事故',
};

test('a truck with its photos, each fetched once, and its dealer to call', async () => {
  const page = await details(
    done(null, [truck]),
    done(null, [{ PKEY: 'p1', UPDATEON: '7' }, { PKEY: '' }, { PKEY: 'p2', UPDATEON: '8' }]),
  );
  expect(page.text).toMatch(/岚川480 480马力12万.*无事故车况照片/);
  expect(page.sent(places)).toEqual([{ vAsseBillno: 'FB1', cCancel: '' }]);
  expect(document.querySelectorAll('.carousel-dots i')).toHaveLength(2);
  expect([...page.phone.files.keys()]).toEqual(['p1_7', 'p2_8'].map((name) => `_doc/tmp/USC/SourceImage/${name}.jpg`));
  expect(page.sent(photo)).toHaveLength(2);
  await page.tap('拨打 13805312277');
  expect(page.phone.called).toEqual(['13805312277']);
});

test.each([
  ['no place for a photo', done(null, [truck]), done(null, []), /没有车况照片/],
  ['no photo', done(null, [truck]), done(null, [{ PKEY: '' }]), /车况照片$/],
  ['photos refused', done(null, [truck]), refused('系统繁忙'), /无事故加载失败重新加载系统繁忙确定$/],
  ['no truck', done(null, []), undefined, /没有找到该车源$/],
  ['truck refused', refused('系统繁忙'), undefined, /重新加载系统繁忙确定$/],
])('%s', async (_, vehicle, photos, text) => {
  const page = await details(vehicle, photos);
  expect(page.text).toMatch(text);
  expect(page.sent(places)).toHaveLength(photos ? 1 : 0);
});
