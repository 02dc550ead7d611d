import { expect, test } from 'vitest';
import { done, open } from '../../../test/driver';

const views = 'zuv/views/business_opportunity/';
const form = `${views}add_business_opportunity`;
const order = 'zuv/views/order/add_order';
const filters = { carProdSeries: 'S', carDriveType: 'D', carCabType: '', carEnginePower: '480' };
const type = { carBrandID: 'B', carSeriesID: 'R', carSeriesCode: 'RC', carTypeID: 'T', carTypeName: '牵引车' };
const product = {
  ...type,
  vProdID: 'P',
  vProd: 'PC',
  vProdName: '牵引车 白',
  nColorName: '白',
  nSalPrice: 398000,
  carProdSeries: 'S',
  carProdSeriesName: '岚川',
  carDriveType: 'D',
  carDriveTypeName: '6×4',
  carCabType: 'C',
  carCabTypeName: '高顶',
  carEnginePower: '480',
  carEnginePowerName: '480马力',
};
const power = { carEnginePower: '480', carEnginePowerName: '480马力' };
const typeAnswer = { carBrandID: 'B', carSeries: 'R', carTypeID: 'T', carTypeName: '牵引车' };
const productAnswer = {
  ...typeAnswer,
  productID: 'P',
  productName: 'PC',
  carColorName: '白',
  carProdSeries: 'S',
  carProdSeriesName: '岚川',
  carDriveType: 'D',
  carDriveTypeName: '6×4',
  carCabType: 'C',
  carCabTypeName: '高顶',
};

test.each([
  {
    page: 'cartype_list',
    path: '/BusinessOpport/GetCarTypeList',
    params: filters,
    row: type,
    name: '牵引车',
    sent: { ...filters, SelectValue: '', Page: 1, Size: 5 },
    fired: [
      { id: form, event: 'refreshCarType', detail: typeAnswer },
      { id: order, event: 'refreshCarType', detail: typeAnswer },
    ],
  },
  {
    page: 'product_list',
    path: '/BusinessOpport/GetProductList',
    params: { ...filters, carType: 'T' },
    row: product,
    name: '牵引车 白',
    sent: { ...filters, carType: 'T', SelectValue: '', Page: 1, Size: 5 },
    fired: [
      { id: form, event: 'refreshProduct', detail: { ...productAnswer, ...power } },
      { id: order, event: 'refreshProduct', detail: { ...productAnswer, carSalPrice: '398000' } },
    ],
  },
  {
    page: 'enginepower_list',
    path: '/BusinessOpport/GetEnginePowerList',
    params: {},
    row: { vItem19: '480', vItem19Name: '480马力' },
    name: '480马力',
    sent: { SelectValue: '', Page: 1, Size: 10 },
    fired: [{ id: form, event: 'refreshEnginePower', detail: power }],
  },
] as const)('$page asks with what it was given and answers who needs it', async (given) => {
  const picker = await open(
    `${views}${given.page}`,
    { [given.path]: done(null, [given.row]) },
    { params: given.params },
  );
  expect(picker.sent(given.path)).toEqual([given.sent]);
  await picker.tap(given.name);
  expect(picker.phone.fired).toEqual(given.fired);
  expect(picker.phone.closed).toHaveLength(1);
});

test('no engine power in particular, as none was found', async () => {
  const path = '/BusinessOpport/GetEnginePowerList';
  const picker = await open(`${views}enginepower_list`, { [path]: done(null, []) });
  await picker.type('请输入配置/配置说明', '490');
  await picker.tap('查询');
  expect(picker.sent(path)[1]).toMatchObject({ SelectValue: '490' });
  await picker.tap('取消发动机功率选择');
  expect(picker.phone.fired[0]?.detail).toEqual({ carEnginePower: '', carEnginePowerName: '' });
  expect(picker.phone.closed).toHaveLength(1);
});
