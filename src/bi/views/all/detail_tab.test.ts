import { expect, test } from 'vitest';
import { open } from '../../../../test/driver';

const dealerList = [{ VDICTCHILD: '0', VDICTCHILDNAME: '全国' }];
const start = (given = {}) =>
  open(
    'bi/views/all/detail_tab',
    {},
    {
      params: {
        vDealer: '0',
        vDealerName: '全国',
        vAmount: '1',
        vDate: '2019-04',
        vAction: 'STD',
        dealerList,
        ...given,
      },
    },
  );
/** What happened to the windows behind the tabs since the last look, by their short names. */
const happened = ({ phone }: Awaited<ReturnType<typeof start>>) =>
  [
    ...phone.closed.splice(0).map((id) => `close ${id}`),
    ...phone.opened.splice(0).map(({ id, params }) => `open ${id} ${params.vCurDealer} ${params.vDate}`),
    ...phone.fired
      .splice(0)
      .filter(({ event }) => event !== 'hide')
      .map(({ id, event, detail }) => `${event} ${id}${detail.vDate ? ` ${detail.vDate} ${detail.vAmount}` : ''}`),
  ].map((step) => step.replace(/bi\/views\/all\/(\w+#)?detail_/, ''));

test('a tab keeps its figures until company, month or cumulation change', async () => {
  const page = await start();
  expect(happened(page)).toEqual(['open all_std 0 201904']);
  await page.tap('AAK');
  expect(happened(page)).toEqual(['open all_aak 0 201904']);
  await page.tap('STD');
  expect(happened(page)).toEqual(['show all_std']);

  // Choosing what is chosen already changes nothing.
  await page.hear('setDate', { curDate: '2019-04' });
  await page.tap('年累');
  expect(happened(page)).toEqual([]);
  // The tab in front reads its figures again at once, the others are opened anew when they are chosen.
  await page.hear('setDate', { curDate: '2019-03' });
  await page.tap('月累');
  expect(happened(page)).toEqual(['reloadData all_std 201903 1', 'reloadData all_std 2019-03 2']);
  await page.tap('AAK');
  expect(happened(page)).toEqual(['close all_aak', 'open all_aak 0 201903']);
  await page.tap('STD');
  expect(happened(page)).toEqual(['show all_std']);

  await page.hear('setDealer', { dealer: '0', dealerName: '全国' });
  expect(happened(page)).toEqual([]);
  await page.hear('setDealer', { dealer: '1', dealerName: '岚川' });
  expect(happened(page)).toEqual(['open lc_std 1 201903']);
  await page.hear('setDealer', { dealer: '2', dealerName: '北屿' });
  expect(happened(page)).toEqual(['close lc_std', 'open lc_std 2 201903']);
  await page.hear('setDealer', { dealer: '0', dealerName: '全国' });
  expect(happened(page)).toEqual(['show all_std']);
  await page.tap('全国');
  expect(page.phone.opened.at(-1)).toMatchObject({ params: { dealer: '0', dealerList } });
});

test('scheduling or pre-orders', async () => {
  const page = await start({ vAction: 'PLA' });
  const opened = () => page.phone.opened.at(-1)!;
  expect(opened().params).toMatchObject({ pla_type_code: 'pc', pla_type_name: '排产' });
  expect(() => page.find('年累')).toThrow();
  await page.tap('类型 排产');
  expect(opened().params.amountType).toMatchObject({ value: 'pc', selectType: 'group_area' });
  await page.hear('setAmountType', { amountType: 'ydd', amountTypeName: '预订单', selectType: 'group_area' });
  expect(page.find('类型 预订单')).toBeTruthy();
  expect(page.phone.fired.at(-1)).toMatchObject({
    id: 'bi/views/all/detail_all_scheduling',
    event: 'setAmountType',
    detail: { vDate: '201904', pla_type_code: 'ydd', pla_type_name: '预订单' },
  });
  await page.hear('setDealer', { dealer: '1', dealerName: '岚川' });
  expect(opened()).toMatchObject({ id: 'bi/views/all/detail_lc_scheduling', params: { pla_type_code: 'ydd' } });
});
