/** The vehicles of a dealer with photos to review. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { GetCheckExceptionVINList } from '../../car_check/checks';
import { makeReviewList, type ReviewPeriod, VehicleWithPhotos } from '../../car_check/review';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/review_dealer_vin_list': {
      params: {
        /** @outside */
        sdcId: string;
        /** @outside */
        dealerId: string;
        /** The dealer's code. */
        WHCODE: string;
        dealName: string;
        dataList: string;
      } & ReviewPeriod;
      events: { refreshData: undefined };
    };
  }
}

const params = paramsOf('zor/views/car_check/review_dealer_vin_list');
const { WHCODE = '', dealName = '', dataList } = params;

const review = makeReviewList({
  title: '车辆异常照片',
  label: '经销商',
  dataList,
  code: 'VDEALERCODE',
  name: 'VDEALERNAME',
  kinds: true,
  now: { VDEALERCODE: WHCODE, VDEALERNAME: dealName },
  period: params,
  fetch: (query, dealer) => GetCheckExceptionVINList({ WHCODE: dealer, ...query }),
  row: (row, at) => <VehicleWithPhotos key={at} row={row} vStatus={review.period.vStatus} />,
});

screen('zor/views/car_check/review_dealer_vin_list', { settings: zorSettings, ...review });
