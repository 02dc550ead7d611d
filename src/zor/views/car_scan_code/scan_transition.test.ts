import { expect, test } from 'vitest';
import { done, open, refused, type Scripted } from '../../../../test/driver';

const unsigned = '/ScancodeAndCheck/GetReceiveDeptNoSignList';
const outlet = (BUSSINESSID: string) => ({ ORGTYPE: 'B10', BUSSINESSID, BRANCHID: `${BUSSINESSID}1` });
const records = { UserInfo_ZOR: { userinfo: { userid: '601' }, bussinessinfo: [outlet('7'), outlet('8')] } };
const warehouse = (WHID: string, NOSIGNCOUNT: number) => ({
  WHID,
  WHCODE: `W${WHID}`,
  WHNAME: `${WHID}库`,
  VPROPERTYWH: '中转库',
  VPROPERTYWHID: '30',
  NOSIGNCOUNT,
});
const enter = (vOprtType: string, replies: Record<string, Scripted>) =>
  open('zor/views/car_scan_code/scan_transition', replies, {
    params: { MenuParam: JSON.stringify({ vOprtType }) },
    records,
  });

test.each([
  [0, 'zor/views/car_in_out_stock/car_in_out_stock'],
  [2, 'zor/views/car_scan_code/unsignedList'],
])('a single warehouse with %i unsigned receipts leads to %s', async (count, id) => {
  const page = await enter('1', { '/SysCommon/GetPersonRelWHInfo': done({ warehouse: [warehouse('1', count)] }) });
  const place = { vStorageID: '1', storageName: '1库', storageCode: 'W1', vPropertywh: '中转库' };
  expect(page.phone.opened).toMatchObject([{ id, params: { vOprtType: '1', ...place } }]);
  expect(page.phone.closed).toEqual([undefined]);
});

test('of several warehouses one is chosen, with its unsigned receipts in sight', async () => {
  const list = done({ warehouse: [warehouse('1', 0), warehouse('2', 3)] });
  const page = await enter('1', { '/SysCommon/GetPersonRelWHInfo': list });
  expect(page.text).toContain('1库(0)');
  await page.tap('2库(3)');
  expect(page.phone.opened).toMatchObject([
    { id: 'zor/views/car_scan_code/unsignedList', params: { vZorDealerId: '30', vBranchID: '2' } },
  ]);
});

test("a dealer's scanner opens as soon as the service says what is unsigned at his last outlet", async () => {
  const page = await enter('0', { [unsigned]: refused('系统维护') });
  expect(page.box).toBe('系统维护');
  await page.tap('确定');
  page.phone.replies[unsigned] = done(null, []);
  await page.tap('重新加载');
  expect(page.sent(unsigned)[1]).toEqual({ vZorDealerId: '8', vBranchID: '81' });
  expect(page.phone.opened).toMatchObject([{ id: 'zor/views/car_scan_code/car_scan_code' }]);
});

test('the last signature on the list opens the scanner', async () => {
  const page = await open(
    'zor/views/car_scan_code/unsignedList',
    { [unsigned]: done(null, [{ vWHjobno: 'SC1', nowStatus: 4 }]) },
    { params: { vOprtType: '0', vZorDealerId: '8', vBranchID: '81' } },
  );
  await page.tap('签名');
  expect(page.phone.opened).toMatchObject([
    {
      id: 'zor/views/car_scan_code/commonSignature',
      params: { vWHjobno: 'SC1', nowStatus: '4', showAfterCollect: '0', position: 'bottom' },
    },
  ]);
  page.phone.replies[unsigned] = done(null, []);
  await page.hear('getSignatureCallback', { nowStatus: 5 });
  expect(page.phone.opened.at(-1)!.id).toBe('zor/views/car_scan_code/car_scan_code');
});
