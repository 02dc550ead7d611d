/** The product that a customer is interested in: a vehicle type with its equipment, colour and price. */
import { call } from '../../../common/requests';
import { fire, paramsOf } from '../../../common/windows';
import {
  type CarTypeFilters,
  carTypeAnswer,
  carTypeFacts,
  vehiclePicker,
} from '../../business_opportunity/vehicle_picker';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/product_list': { params: CarTypeFilters & { carType?: string } };
  }
}

const { carProdSeries, carDriveType, carCabType, carEnginePower, carType, narrowedBy } = paramsOf(
  'zuv/views/business_opportunity/product_list',
);

vehiclePicker('zuv/views/business_opportunity/product_list', {
  title: '意向产品',
  fetch: (search) =>
    call('/BusinessOpport/GetProductList', {
      carProdSeries,
      carDriveType,
      carCabType,
      carEnginePower,
      carType,
      ...search,
    }),
  size: 5,
  hint: '请输入产品代码/产品名称/颜色',
  name: ['产品名称', 'vProdName'],
  facts: [...carTypeFacts, ['车型名称', 'carTypeName'], ['产品代码', 'vProd'], ['颜色', 'nColorName']],
  narrowedBy,
  answer(row) {
    const product = {
      ...carTypeAnswer(row),
      productID: row.vProdID ?? '',
      // The forms show a product by its code.
      productName: row.vProd ?? '',
      carProdSeries: row.carProdSeries ?? '',
      carProdSeriesName: row.carProdSeriesName ?? '',
      carDriveType: row.carDriveType ?? '',
      carDriveTypeName: row.carDriveTypeName ?? '',
      carCabType: row.carCabType ?? '',
      carCabTypeName: row.carCabTypeName ?? '',
      carColorName: row.nColorName ?? '',
    };
    fire('zuv/views/business_opportunity/add_business_opportunity', 'refreshProduct', {
      ...product,
      carEnginePower: row.carEnginePower ?? '',
      carEnginePowerName: row.carEnginePowerName ?? '',
    });
    fire('zuv/views/order/add_order', 'refreshProduct', { ...product, carSalPrice: row.nSalPrice ?? '' });
  },
});
