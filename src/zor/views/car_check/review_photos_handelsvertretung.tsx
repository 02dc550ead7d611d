/** The dealers of an office whose stock checks have photos to review. */
import { screen } from '../../../common/screen';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { GetCheckExceptionList } from '../../car_check/checks';
import { Group, makeReviewList, type ReviewPeriod } from '../../car_check/review';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/review_photos_handelsvertretung': {
      params: { sdcId: string; sdcName: string; dataList: string } & ReviewPeriod;
      events: { refreshData: undefined };
    };
  }
}

const params = paramsOf('zor/views/car_check/review_photos_handelsvertretung');
const { sdcId = '', sdcName = '', dataList } = params;

const review = makeReviewList({
  title: '经销商异常照片',
  label: '商代处',
  dataList,
  code: 'NORGAN',
  name: 'SDCNAME',
  kinds: true,
  now: { NORGAN: sdcId, SDCNAME: sdcName },
  period: params,
  fetch: (query, office) => GetCheckExceptionList({ vSDCID: office, ...query }),
  row: ({ VDEALERID = '', VDEALERCODE = '', VDEALERNAME = '', NCOUNT }, _at, office) => (
    <Group
      key={VDEALERID}
      name={VDEALERNAME}
      count={NCOUNT}
      onTap={() =>
        openEMPWindow('zor/views/car_check/review_dealer_vin_list', {
          sdcId: office,
          dealerId: VDEALERID,
          WHCODE: VDEALERCODE,
          dealName: VDEALERNAME,
          dataList: JSON.stringify(review.rows()),
          ...review.period,
        })
      }
    />
  ),
});

screen('zor/views/car_check/review_photos_handelsvertretung', { settings: zorSettings, ...review });
