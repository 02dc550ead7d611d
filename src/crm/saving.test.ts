import { expect, test } from 'vitest';
import { done, lost, open, type Page, pending, refused, type Scripted } from '../../test/driver';
import type { ScreenId } from '../common/windows';

interface Form {
  screen: ScreenId;
  replies?: Record<string, Scripted>;
  /** What is filled in, where it goes and what it then holds. */
  fill: (page: Page) => Promise<unknown>;
  path: string;
  sent: object;
  /** The screen has no button of its own. */
  send?: (page: Page) => Promise<unknown>;
  /** Who hears of it, and which windows close. */
  told: string[];
  closed: number;
}
const folder = 'crm/views/repairbill/';
const [detail, head] = ['/BillTest/RepairBillQueryDetail', '/BillTest/RepairBillQueryDetailStatus'];
const told = (more: object) => done(null, null, { vStatus: '1', ...more });
const bill = { vBillNo: 'B1', vStatus: '04', vServiceType: '2' };
const reason = '驾驶员未携带行驶证原件';

const forms: Form[] = [
  {
    screen: `${folder}taskingselect`,
    replies: {
      [head]: told({ vData: bill }),
      [detail]: told({ vData: bill }),
      '/BillTest/QueryRepairGroupList': told({
        vDataList: [
          { nId: 61, vName: '一组', vTel: '', nNum: '站外2个 共5' },
          { nId: 62, vName: '二组', vTel: '', nNum: '3' },
        ],
      }),
    },
    async fill(page) {
      await page.tap('保存');
      expect(page.box).toBe('请选择小组');
      await page.tap('确定');
      expect(page.text).toContain('站外处理中 2个任务共 5个');
      await page.tap('一组');
      await page.tap('二组');
    },
    path: '/BillTest/RepairBillStatusUpdate',
    sent: { nRepairGroupId: '62', vBillNo: 'B1', vStatusNew: '22', exceptionInfo: { vSuccess: '0' } },
    told: ['repairfeedback reFrush', 'repairmanage reFrush'],
    closed: 2,
  },
  {
    screen: `${folder}noupload_reason`,
    async fill(page) {
      await page.tap('保存');
      await page.type('请输入原因', '九个字 的原因不算数 ');
      await page.tap('保存');
      expect(page.toasts).toEqual(['原因描述不能为空，请重新输入！', '请输入10个字以上的原因描述！']);
      await page.type('请输入原因', ` ${reason}`);
    },
    path: '/BillTest/NoUploadXSZReason',
    sent: { vBillNo: 'B1', vVIN: 'V1', vReason: ` ${reason}` },
    told: ['repairmanagetab reLoadBillInfo', 'workdetailshome reLoadBillInfo'],
    closed: 1,
  },
  {
    screen: `${folder}applyrepairstop`,
    replies: { [detail]: told({ vData: bill, vDataList2: [{ VSTOPTYPE: 'S1', VSTOPTYPENAME: '重复报修' }] }) },
    async fill(page) {
      expect(page.box).toContain('抽查不合格的申请将予以撤回');
      await page.tap('确定');
      await page.hear('submitData');
      await page.tap('终止原因');
      await page.tap('重复报修');
      await page.hear('submitData');
      expect(page.toasts).toEqual(['终止原因不能为空，请重新选择！', '终止原因描述不能为空，请重新输入！']);
      await page.type('终止原因描述', reason);
    },
    send: (page) => page.hear('submitData'),
    path: '/BillTest/StopBill',
    sent: { vBillNo: 'B1', vStopType: 'S1', vStopBillReason: reason },
    told: ['REZUInitPage removeBillFromCache', 'repairmanage refreshList'],
    closed: 1,
  },
  {
    screen: `${folder}qmrepairsformview`,
    replies: {
      '/BillTest/GetDictionaryByCode': told({ vDataList: [] }),
      '/BillTest/QueryTruckInfo': told({ vData: { nID: 9, vEngine: 'ZE1', vVIN: 'LZU1' } }),
    },
    async fill(page) {
      await page.type('送修人', '王');
      await page.type('送修人电话', '13800001111');
      await page.type('故障描述', reason);
      await page.type('故障地址', '经十路');
      for (const choice of ['24小时', '紧急']) await page.tap(choice);
      await page.type('底盘号', 'LZU1');
    },
    send: (page) => page.tap('提交'),
    path: '/BillTest/ApplyBillSave',
    sent: {
      vBillNo: '',
      vServiceType: 1,
      vRepairType: '02',
      vCustName: '王',
      vCustTel: '13800001111',
      vDesc: reason,
      vLevel: '1',
      vAddress: '经十路',
      vAddressLon: '',
      vAddressLat: '',
      vVIN: 'LZU1',
      vEngine: 'ZE1',
      nID: '9',
    },
    told: [],
    closed: 1,
  },
  {
    screen: `${folder}applyrepair`,
    replies: { [detail]: told({ vData: bill, vDataList: [{ VSERVICETYPE: '3', VSERVICETYPENAME: '保养' }] }) },
    async fill(page) {
      await page.hear('submitData');
      expect(page.toasts).toEqual(['服务类型不能为空，请重新选择！']);
      await page.tap('服务类型');
      await page.tap('保养');
    },
    send: (page) => page.hear('submitData'),
    path: '/BillTest/RepairBillStatusUpdate',
    sent: { vBillNo: 'B1', vServiceType: '3', vStatusNew: '02', nRepairGroupId: '' },
    told: ['repairfeedback refreshList'],
    closed: 1,
  },
  {
    screen: `${folder}svc_bill_create`,
    fill: async () => {},
    send: (page) => page.tap('创建委托书'),
    path: '/BillTest/CreateDMSWTS',
    sent: { vBillNo: 'B1' },
    told: ['workdetailshome changeCreateSvc'],
    closed: 1,
  },
];
const params = { vBillNo: 'B1', VBXBillNO: 'B1', vStatus: '01', vVIN: 'V1', exceptionInfo: { vSuccess: '0' } };
async function start({ screen, replies, fill, path, send = (page) => page.tap('保存') }: Form, reply: Scripted) {
  const page = await open(screen, { ...replies, [path]: reply }, { params });
  await fill(page);
  return { page, save: () => send(page) };
}

test.each(
  forms.flatMap((form) => [
    { ...form, end: 'refused', reply: refused('状态已变更'), text: '状态已变更' },
    { ...form, end: 'lost', reply: lost as Scripted, text: '服务器可能已经收到本次提交' },
  ]),
)('$screen $end: nothing looks done, and all of it can be sent again', async ({ reply, text, ...form }) => {
  const { page, save } = await start(form, reply);
  await save();
  expect([page.box, page.phone.fired, page.phone.closed]).toEqual([expect.stringContaining(text), [], []]);
  await page.tap('确定');
  page.phone.replies[form.path] = done();
  await save();
  expect(page.sent(form.path)).toEqual([form.sent, form.sent]);
  await page.tap('确定');
  expect(page.phone.fired.map(({ id, event }) => `${id.split('/').at(-1)} ${event}`)).toEqual(form.told);
  expect(page.phone.closed).toHaveLength(form.closed);
});

test.each(forms)('$screen, answered late: taps and the back key wait', async (form) => {
  const { page, save } = await start(form, pending);
  await save();
  await save();
  await page.back();
  expect([page.sent(form.path).length, page.phone.closed]).toEqual([1, []]);
});

test('a step whose answer was lost is done when the bill says so', async () => {
  const { page, save } = await start(forms[0]!, lost);
  page.phone.replies[detail] = told({ vData: { ...bill, vStatus: '22' } });
  await save();
  expect(page.box).toBe('保存成功');
});
