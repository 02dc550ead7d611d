import { expect, test } from 'vitest';
import { open } from '../../../../test/driver';

const line = {
  dateName: '2024-03',
  dateValue: '20240331',
  areaName: '东部',
  areaValue: '东部',
  nav_active_code: 'ZX',
  nav_active_name: '自卸',
  content_select: 'order',
  companyflage: '0',
  ZUV_ZOR_UserID: '',
  dealerid: '77',
  dealeridName: '',
  ndealerid: 0,
};
const start = async (more = {}) => {
  const page = await open(
    'bi/views/group/detail_tab',
    {},
    { params: { amountType: { ...line, ...more } }, now: '2024-05-07' },
  );
  /** What the children were opened with or told since the last look. */
  const happened = () => {
    const { opened, fired } = page.phone;
    return [
      ...opened.splice(0).map(({ id, params }) => ({ id, event: 'open', ...(params.amountType as object) })),
      ...fired
        .splice(0)
        .flatMap(({ id, event, detail }: any) =>
          event === 'show' || event === 'hide' ? [] : { id, event, ...(detail.amounmtType ?? detail) },
        ),
    ];
  };
  return { page, happened };
};
const at = (page: string) => `bi/views/group/detail_${page}`;

test('each tab learns of month and plan when it is opened, tapped, or in front', async () => {
  const { page, happened } = await start();
  expect(page.text).toContain('自卸-东部');
  expect(happened()).toMatchObject([
    {
      id: at('order'),
      event: 'open',
      content_select: 'order',
      dateValue: '20240331',
      pla_type_code: 'pc',
      dealerid: '77',
    },
  ]);

  // A past month is shown up to its last day, the present one up to today.
  await page.hear('setdate', { amountType: '202402', amountTypeName: '2024-02', amounttypeDate: '20240201' });
  const [change, ...others] = happened();
  expect(change).toMatchObject({ id: at('order'), event: 'setdate', content_select: 'ORD', dateValue: '20240229' });
  // Only the tab in front is told, and not who the user is: its screen knows that.
  expect([others, 'ZUV_ZOR_UserID' in change!]).toEqual([[], false]);
  await page.hear('setdate', { amountType: '202405', amountTypeName: '2024-05', amounttypeDate: '20240501' });
  expect(happened()).toMatchObject([{ dateName: '2024-05', dateValue: '20240507' }]);

  await page.tap('库存');
  expect(happened()).toMatchObject([
    { id: at('stock_dump'), event: 'open', dateName: '2024-05', content_select: 'stock' },
  ]);
  await page.tap('库存');
  expect(happened()).toMatchObject([{ id: at('stock_dump'), event: 'refreshPage', ZUV_ZOR_UserID: 0 }]);
  expect(() => page.find('类型')).toThrow();

  await page.tap('排产');
  happened();
  await page.tap('类型');
  expect(page.phone.opened.pop()).toMatchObject({
    id: 'bi/views/tool/select',
    params: { amountType: { value: 'pc', selectType: 'group_area', pageId: at('tab') } },
  });
  await page.hear('setAmountType', { amountType: 'ydd', amountTypeName: '预订单', selectType: 'group_area' });
  const ydd = { pla_type_code: 'ydd', pla_type_name: '预订单' };
  expect(happened()).toMatchObject([{ id: at('scheduling'), event: 'setAmountType', content_select: 'PLA', ...ydd }]);
  await page.tap('订单');
  expect(happened()).toMatchObject([{ id: at('order'), event: 'refreshPage', dateName: '2024-05', ...ydd }]);
});

test.each([
  [{ dealeridName: '济南泉城' }, '自卸-济南泉城', 'order'],
  [{ areaName: '', content_select: '?' }, '品系-自卸', 'STD'],
  [{ nav_active_code: 'QY', content_select: 'stock' }, '自卸-东部', 'stock_tow'],
])('opened with %j, the title is %s, and the first tab %s', async (more, title, first) => {
  const { page, happened } = await start(more);
  expect(page.find(title, 'h1').textContent).toBe(title);
  expect(happened()).toMatchObject([{ id: at(first) }]);
});
