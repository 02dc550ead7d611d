import { beforeEach, expect, test, vi } from 'vitest';
import { done, lost, open, type Page, refused, type Scripted } from '../../../../test/driver';
import { picturesMeasure } from '../../../../test/pictures';
import type { ScreenId } from '../../../common/windows';

const view = (name: string) => `zor/views/market_activity/${name}` as ScreenId;
const list = view('market_summaryreport_list');
const activity = {
  VBILLNO: 'HD1',
  DBEGINDATE: '2026-03-05',
  DENDDATE: '2026-03-06',
  VACTIVITYFORM: '品鉴会',
  VACTIVITYLEVEL: '01',
};
const canSubmit = { iscansubmit: '1', iscancancel: '0', vFinishState: '00', isUploadDate: '1' };
const canWithdraw = { iscansubmit: '0', iscancancel: '1', vFinishState: '10', isUploadDate: '1' };
const tooLate = { iscansubmit: '0', iscancancel: '0', btnname: '已过期限', canceldesc: '不能再更改' };
const photo = (IMGID: string, VTYPE: string, more = {}) => ({
  IMGID,
  VTYPE,
  DTSTAMP: '2026-03-05 08:07:00.1',
  ...more,
});
const told = { id: list, event: 'updateList', detail: { query: true } };

beforeEach(() => picturesMeasure(4000, 2000));
/** Takes a photo for the first tile of this name, or chooses one where the screen asks. */
async function shoot(page: Page, tile: string, path: string, source?: string) {
  Object.assign(page.phone, { shots: [{ path: '_doc/a.jpg' }], gallery: ['_doc/a.jpg'] });
  page.phone.files.set('_doc/a.jpg', new Blob(['photo']));
  const before = page.sent(path).length;
  document.querySelector<HTMLElement>(`[aria-label="${tile}"]`)!.click();
  await page.wait();
  if (source) await page.tap(source);
  await vi.waitFor(() => expect(page.sent(path)).toHaveLength(before + 1), 10000);
  await page.wait();
}
/** Types into the newest field with this label, and leaves it. */
async function fill(page: Page, label: string, text: string) {
  await page.type(label, text);
  document.activeElement!.dispatchEvent(new Event('blur'));
  await page.wait();
}

test('the list asks for the month, keeps its period in order and passes an activity on', async () => {
  const path = '/MarketActivity/GetActivitySubmitList';
  const bussinessinfo = ['2001', '2002'].map((BUSSINESSID) => ({ ORGTYPE: 'B10', PARENTID: '0', BUSSINESSID }));
  const page = await open(
    'zor/views/market_activity/market_summaryreport_list',
    { [path]: done(null, [activity]) },
    { now: '2026-12-15 08:00', records: { UserInfo_ZOR: { userinfo: {}, bussinessinfo } } },
  );
  const asked = { vBeginDate: '2026-12-01', vEndDate: '2026-12-31', vZorDealerId: '2002' };
  await page.hear('updateList', {});
  expect(page.sent(path)).toEqual([asked]);
  await page.hear('updateList', { query: true });
  expect(page.sent(path)).toEqual([asked, asked]);
  for (const way of ['活动照片', '活动票据', '补充照片']) await page.tap(way);
  expect(page.phone.opened).toMatchObject([
    { id: view('market_eventphotos'), params: activity },
    { id: view('market_event_tickets'), params: activity },
    { id: view('market_spare_photos'), params: { VBILLNO: 'HD1' } },
  ]);
});

const item = (ITEMID: number, ISCANSUBMIT: string | number = '1') => ({
  ITEMID,
  ITEMNAME: `要素${ITEMID}`,
  NPICTURE: 1,
  ISCANSUBMIT,
});
const openPhotos = (flags: object, items: object[], photos: object[] = []) =>
  open(
    'zor/views/market_activity/market_eventphotos',
    {
      '/MarketActivity/GetActivityImgItemList': done(flags, items),
      '/MarketActivity/GetActivityImgList': done(null, photos),
      '/MarketActivity/UploadActivityFile': done({ id: '9', DTSTAMP: '2026-03-05 08:09:00' }),
      '/MarketActivity/DownloadActivityFile': done(),
      '/MarketActivity/SaveActivityAllStatus': done(),
      '/MarketActivity/CancelActivityAllStatus': done(canSubmit),
    },
    { params: activity },
  );

test('event photos: an item takes so many, and a submission with a gap is asked about', async () => {
  const upload = '/MarketActivity/UploadActivityFile';
  const page = await openPhotos(canSubmit, [item(1), item(2)]);
  await page.tap('提交');
  expect(page.toasts).toEqual(['请至少上传一张活动照片！']);
  await shoot(page, '添加照片', upload);
  expect(Object.keys(page.sent(upload)[0]).join()).toBe('vFileData,vFileName,vClass,vBillNO,vItemID,vAddress');
  expect(page.sent(upload)).toMatchObject([{ vClass: 'APPPJYS', vBillNO: 'HD1', vItemID: '1' }]);
  await page.find('要素1 1/1', 'section').querySelector<HTMLElement>('[aria-label=添加照片]')!.click();
  await page.wait();
  expect([page.box, page.phone.located.length]).toEqual(['最多上传1张[要素1]照片！', 1]);
  await page.tap('确定');
  await page.tap('提交');
  expect(page.box).toContain('存在评价要素标准项未上传照片');
  await page.tap('取消');
  expect(page.sent('/MarketActivity/SaveActivityAllStatus')).toEqual([]);
  page.phone.replies['/MarketActivity/GetActivityImgItemList'] = done(canWithdraw, [item(1)]);
  await page.tap('提交');
  await page.tap('确定');
  expect([page.phone.fired, page.text.includes('已上传')]).toEqual([[told], true]);
  page.phone.replies['/MarketActivity/GetActivityImgItemList'] = done(canSubmit, [item(1)]);
  await page.tap('取消提交');
  await page.tap('确定');
  expect([page.phone.fired, page.text.includes('待上传')]).toEqual([[told, told], true]);
});

test.each([
  [canSubmit, '', '此状态不可以上传照片！'],
  [canSubmit, 2, '请在上报截止时间内上传照片！'],
  [canSubmit, '3', '已超过可重新上报时间！'],
  [tooLate, '1', '不能再更改'],
])('event photos: no locating when %o and the item says "%s"', async (flags, gate, text) => {
  const page = await openPhotos(flags, [item(1, gate)]);
  await page.tap('添加照片');
  expect([page.toasts, page.phone.located]).toEqual([[text], []]);
});

const save = '/MarketActivity/SaveAllStatus';
const upload = '/MarketActivity/UploadBillFile';
const costs = [{ VITEM: '01', VITEMNAME: '餐饮费', NPRICE: 45, NQTY: 2, NAMT: '90.00', checked: true }];
const stored = {
  VITEMID: '71',
  VCOST: '02',
  VCOSTNAME: '搭建',
  VFPBILLNO: '20260318',
  NAMT: 80,
  NUSEAMT: 9,
  VFPCHECKFLAG: '1',
  VFPREMARK: '',
  ITEMS: [photo('5', 'APPFP'), photo('6', 'APPZW')],
};
const openTickets = (flags: object = canSubmit, more: Record<string, Scripted> = {}) =>
  open(
    'zor/views/market_activity/market_event_tickets',
    {
      '/MarketActivity/GetBillImgList': done(
        { ...flags, billCount: 2, billImgList: [stored], billCount2: 1, vNReport: 36 },
        costs,
      ),
      '/SysCommon/GetDictionaryByCode': done(null, [{ VDICTCHILD: '01', VDICTCHILDNAME: '场地' }]),
      [upload]: done({ id: { vItemID: '72', id: '9' }, DTSTAMP: '2026-03-05 08:09:00' }),
      '/MarketActivity/DownloadActivityFile': done(),
      '/MarketActivity/DeleteActivityFile': done(),
      [save]: done(canSubmit),
      '/MarketActivity/CancelAllStatus': done(canSubmit),
      ...more,
    },
    { params: activity },
  );

test('expenses: an invoice is typed, confirmed, photographed and saved', async () => {
  const page = await openTickets();
  await page.tap('添加发票');
  for (const _ of [1, 2]) {
    await page.tap('发票类型');
    await page.tap('场地');
    await page.tap('添加发票');
  }
  expect(page.toasts).toEqual(['请选择发票类型！', '最多可以添加2种发票类型！']);
  page.phone.toasts = [];

  // The newest row stands first.
  await fill(page, '本次使用金额', '9');
  await fill(page, '发票金额', '12.');
  await fill(page, '发票金额', '80');
  await fill(page, '本次使用金额', '150');
  // The next amount is typed into an empty field.
  const used = [...document.querySelectorAll('label')].find(({ textContent }) => textContent === '本次使用金额');
  expect(used!.querySelector('input')!.value).toBe('');
  await fill(page, '发票号码', '2026031');
  await page.tap('发票确认');
  expect(page.toasts).toEqual([
    '请先填写发票金额！',
    '请输入正确的金额!',
    '请输入正确的金额！',
    '请输入正确的数字!',
    '请填写发票账号！',
  ]);
  await fill(page, '发票号码', '20260319');
  await fill(page, '本次使用金额', '50.5');
  await page.tap('发票确认');
  await page.tap('确定');
  await shoot(page, '发票图片', upload, '拍照');
  expect(page.sent(upload)).toMatchObject([
    { vClass: 'APPFP', vBillNO: 'HD1', vItemID: '', vAddress: '山东省, 济南市, ', vItemType: '01', vBillType: '01' },
  ]);
  await shoot(page, '真伪查询', upload, '上传照片');
  expect(page.sent(upload)[1]).toMatchObject({ vClass: 'APPZW', vItemID: '72' });

  await page.tap('保存');
  await page.tap('确定');
  expect(page.sent(save)).toMatchObject([
    {
      vSaveType: '00',
      vBillNO: 'HD1',
      nReport: '36',
      nActual: '90.00',
      vTestifyList: [],
      vItemPriceList: [{ VITEM: '01', NPRICE: '45', NQTY: '2', NAMT: '90.00' }],
      vEventTickets: [
        {
          VITEMID: '72',
          VCOST: '01',
          VFPBILLNO: '20260319',
          NAMT: '80',
          NUSEAMT: '50.5',
          VFPCHECKFLAG: '1',
          FPData: { IMGID: '9', type: 'FP' },
          ZWData: { IMGID: '9', type: 'ZW' },
        },
        { VITEMID: '71', NUSEAMT: '9', FPData: { IMGID: '5' }, ZWData: { IMGID: '6' } },
      ],
    },
  ]);
  expect([page.toasts.at(-1), page.phone.fired]).toEqual(['数据保存成功！', [told]]);
  await page.back();
  expect(page.phone.closed).toHaveLength(1);
});

test('expenses: a figure typed again has to be confirmed again', async () => {
  const page = await openTickets();
  await fill(page, '发票金额', '90');
  await page.tap('提交');
  expect(page.toasts).toEqual(['请进行发票及验真的[搭建]发票确认！']);
});

test('expenses: a photo that the service cannot show leaves its place empty, and its row stays', async () => {
  const page = await openTickets(canSubmit, { '/MarketActivity/DownloadActivityFile': lost });
  await page.tap('证明材料类型');
  await page.tap('场地');
  await page.tap('添加证明材料');
  await shoot(page, '证明材料1', upload, '拍照');
  await vi.waitFor(() => expect(page.box).toBe('图片上传失败，请重新上传！'), 10000);
  await page.tap('确定');
  expect(page.sent('/MarketActivity/DeleteActivityFile')).toEqual([{ nId: '9', VTYPE: 'APPZMCL' }]);
  await page.tap('保存');
  await page.tap('确定');
  expect(page.sent(save)[0].vTestifyList).toMatchObject([{ VITEMID: '72', NAMT: 0, picList: [{}, {}] }]);
});

test('expenses: rows without a photo go with a save; whoever leaves unsaved is asked', async () => {
  const page = await openTickets();
  await page.tap('证明材料类型');
  await page.tap('场地');
  await page.tap('添加证明材料');
  await page.back();
  expect(page.box).toBe('请确认是否保存当前数据？ 1项还没有图片，保存后不会保留。');
  await page.tap('确定');
  expect([page.sent(save)[0].vTestifyList.length, page.text.includes('证明材料1')]).toEqual([1, false]);
  await page.type('实到人数', '40');
  await page.back();
  await page.tap('取消');
  expect([page.sent(save).length, page.phone.closed.length]).toEqual([1, 1]);
});

test('expenses: a paper whose photo could not be sent is there again, with its figures', async () => {
  const offline = { [upload]: refused('系统繁忙') };
  const page = await openTickets(canSubmit, offline);
  await page.tap('发票类型');
  await page.tap('场地');
  await page.tap('添加发票');
  await fill(page, '发票号码', '20260319');
  await shoot(page, '发票图片', upload, '拍照');
  await vi.waitFor(() => expect(page.box).toBe('系统繁忙'), 10000);
  await page.tap('确定');
  await page.tap('保存');
  expect(page.box).toBe('请确认是否保存当前数据？ 1张照片还没有上传，已保存在手机上。');
  await page.tap('确定');
  await page.back();
  const again = await openTickets(canSubmit, offline);
  expect(again.text).toContain('1 张照片还没有上传');
  again.phone.replies[upload] = done({ id: { vItemID: '72', id: '9' } });
  await again.tap('重新上传');
  await vi.waitFor(() => expect(again.sent(upload)).toHaveLength(2), 10000);
  await again.wait(3000);
  await again.tap('保存');
  await again.tap('确定');
  expect(again.sent(save).at(-1).vEventTickets[0]).toMatchObject({
    VITEMID: '72',
    VFPBILLNO: '20260319',
    FPData: { IMGID: '9' },
  });
});

test.each([
  [canWithdraw, '票据已提交！', '取消提交'],
  [{ ...tooLate, vFinishState: '00', isUploadDate: 0 }, '请在上报截止时间内上传照片！', '已过期限'],
])('expenses: closed when %o', async (flags, text, button) => {
  const page = await openTickets(flags);
  await page.tap('费用项目');
  expect([page.toasts, page.phone.opened]).toEqual([[text], []]);
  await page.tap(button);
  expect([page.box, page.toasts[1]]).toEqual(
    button === '取消提交' ? ['是否确认取消提交？', undefined] : ['', '不能再更改'],
  );
  await page.back();
  expect(page.phone.closed).toHaveLength(1);
});

test.each([
  ['earlier choices keep their figures and the order of the list', costs, ['场地费'], ['00', '01 45']],
  ['without any, the order is that of the taps', [], ['餐饮费', '场地费'], ['01', '00']],
  ['what was ticked and unticked again is an answer', [], ['场地费', '场地费'], []],
  ['reset leaves nothing to answer with', costs, ['重置'], undefined],
])('cost items: %s', async (_, dataList, taps, answer) => {
  const names = { '00': '场地费', '01': '餐饮费' };
  const dictionary = Object.entries(names).map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME }));
  dictionary.sort((one, other) => (one.VDICTCHILD < other.VDICTCHILD ? -1 : 1));
  const page = await open(
    'zor/views/market_activity/market_multiple_choice',
    { '/SysCommon/GetDictionaryByCode': done(null, dictionary) },
    { params: { dataList, VBILLNO: 'HD1' } },
  );
  for (const name of taps) await page.tap(name);
  await page.tap('确定');
  const chosen = page.phone.fired[0]?.detail.priceList.map((one: any) => `${one.VITEM} ${one.NPRICE}`.trim());
  expect([chosen, page.toasts]).toEqual([answer, answer ? [] : ['请选择费用项目！']]);
});

const saveRemarks = '/MarketActivity/SaveSpareImgRemark';
const openSpare = (isCanSave = '1', more: Record<string, Scripted> = {}) =>
  open(
    'zor/views/market_activity/market_spare_photos',
    {
      '/MarketActivity/GetSpareImgList': done({ isCanSave }, [
        photo('1', 'salb272d3-1', { VREMARK: '旧' }),
        photo('2', 'salb272d3-1', { VREMARK: '合影' }),
      ]),
      '/MarketActivity/UploadSpareImgFile': done({ id: '3', DTSTAMP: '2026-03-05 08:09:00' }),
      '/MarketActivity/DownloadSpareImgFile': done(),
      '/MarketActivity/DeleteSpareImgFile': done(),
      [saveRemarks]: done(),
      ...more,
    },
    { params: { VBILLNO: 'HD1' } },
  );

test('more photos: the newest of a slot counts, remarks are short and saved on the way out', async () => {
  const page = await openSpare();
  await page.tap('备注先上传照片');
  expect(page.toasts).toEqual(['请先上传照片！']);
  await shoot(page, '添加照片', '/MarketActivity/UploadSpareImgFile', '上传照片');
  expect(page.sent('/MarketActivity/UploadSpareImgFile')).toMatchObject([{ vBillNO: 'HD1', vClass: 'salb272d3-2' }]);
  expect(page.phone.compressed).toMatchObject([{ options: { width: '26%', quality: 40 } }]);
  await page.type('备注', '字'.repeat(31));
  expect(page.toasts.at(-1)).toBe('最多输入30个汉字！');
  await page.back();
  expect(page.box).toBe('是否保存？');
  await page.tap('确定');
  expect(page.sent(saveRemarks)[0].vSpareImgRemarkList).toEqual([{ IMGID: '2', VREMARK: '字'.repeat(30) }]);
  expect([page.box, page.phone.closed]).toEqual(['保存成功！', []]);
  await page.tap('确定');
  expect(page.phone.closed).toHaveLength(1);
});

test('more photos: closed ones can be looked at; a deleted one uncovers the one below', async () => {
  const page = await openSpare('0');
  await page.tap('添加照片');
  expect([page.toasts, page.text.includes('保存')]).toEqual([['当前状态不可编辑！'], false]);
  await page.tap('删除照片1');
  await page.tap('确定');
  expect(page.sent('/MarketActivity/DeleteSpareImgFile')).toEqual([{ nId: '2' }]);
  expect(document.querySelector('textarea')!.value).toBe('旧');
  await page.back();
  expect(page.phone.closed).toHaveLength(1);
});

test("the sign-in code is fetched anew and kept among the user's pictures", async () => {
  const path = '/MarketActivity/GetQRCode';
  const file = '_doc/tmp/ZOR/MarketActivityImage/HD1.png';
  const page = await open(
    'zor/views/market_activity/market_qrcode_signin',
    { [path]: done() },
    { params: { vBillNo: 'HD1' }, phone: { files: new Map([[file, new Blob(['old'])]]) } },
  );
  await vi.waitFor(() => expect(page.sent(path)).toHaveLength(1));
  await page.wait();
  await page.tap('签到二维码');
  await page.tap('保存到相册');
  expect([page.phone.saved, page.toasts]).toEqual([[file], ['保存成功']]);
});

test('notices: one page, opened with their text alone', async () => {
  const path = '/SysCommon/GetMessageList';
  const notices = Array.from({ length: 50 }, (_, ID) => ({
    ID,
    VTITLE: `通知${ID}。`,
    VCONTENTS: '提前举办',
    DCREATE: '2026-03-05 08:07:00',
    VREADFLAG: ID ? '1' : '0',
  }));
  const page = await open(
    'zor/views/market_activity/market_notification',
    { [path]: done(null, null, { datalist1: notices }), '/SysCommon/UpdateMessageReadFLag': refused('系统繁忙') },
    { records: { System_UserInfo: { userid: '501' } } },
  );
  expect(page.sent(path)).toEqual([{ nOperatorID: '501', pageNum: 1, pageCount: 50 }]);
  expect(page.text).not.toContain('上拉显示更多');
  await page.tap('通知0。');
  expect(page.phone.opened).toMatchObject([
    { id: view('market_notification_detail'), params: { msgContent: '提前举办' } },
  ]);
  page.phone.answers = [1];
  await page.tap('全部已读');
  expect(page.phone.questions.at(-1)?.text).toBe('您确定将所有消息变为已读吗？');
  expect([page.sent(path).length, page.box]).toEqual([1, '']);
});
