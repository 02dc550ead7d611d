/** The vehicles of a conversion warehouse with photos to review. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { GetCheckExceptionVINList } from '../../car_check/checks';
import { makeReviewList, type ReviewPeriod, VehicleWithPhotos } from '../../car_check/review';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/review_library_vin_list': {
      params: { whCode: string; whName: string; dataList: string } & ReviewPeriod;
      events: { refreshData: undefined };
    };
  }
}

const params = paramsOf('zor/views/car_check/review_library_vin_list');
const { whCode = '', whName = '', dataList } = params;

const review = makeReviewList({
  title: '车辆异常照片',
  label: '改装库',
  dataList,
  code: 'VWHCODE',
  name: 'VWHNAME',
  now: { VWHCODE: whCode, VWHNAME: whName },
  period: params,
  fetch: (query, warehouse) => GetCheckExceptionVINList({ WHCODE: warehouse, ...query }),
  row: (row, at) => <VehicleWithPhotos key={at} row={row} vStatus={review.period.vStatus} />,
});

screen('zor/views/car_check/review_library_vin_list', { settings: zorSettings, ...review });
