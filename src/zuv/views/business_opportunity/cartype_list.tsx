/** The vehicle type that a customer is interested in. */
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
    'zuv/views/business_opportunity/cartype_list': { params: CarTypeFilters };
  }
}

const { carProdSeries, carDriveType, carCabType, carEnginePower, narrowedBy } = paramsOf(
  'zuv/views/business_opportunity/cartype_list',
);

vehiclePicker('zuv/views/business_opportunity/cartype_list', {
  title: '意向车型',
  fetch: (search) =>
    call('/BusinessOpport/GetCarTypeList', { carProdSeries, carDriveType, carCabType, carEnginePower, ...search }),
  size: 5,
  hint: '请输入车型代码/车型名称',
  name: ['车型名称', 'carTypeName'],
  facts: carTypeFacts,
  narrowedBy,
  answer(row) {
    fire('zuv/views/business_opportunity/add_business_opportunity', 'refreshCarType', carTypeAnswer(row));
    fire('zuv/views/order/add_order', 'refreshCarType', carTypeAnswer(row));
  },
});
