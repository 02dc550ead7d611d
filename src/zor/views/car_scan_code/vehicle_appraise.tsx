/** Stars and a comment from whoever has received a vehicle. @outside No screen opens this one. */
import { screen } from '../../../common/screen';
import { makeFields } from '../../../common/ui/fields';
import { Button, Card, Page, Row, TextRow } from '../../../common/ui/pieces';
import { Stars } from '../../../common/ui/stars';
import { submit } from '../../../common/ui/submit';
import { inPlace, openEMPWindow, paramsOf } from '../../../common/windows';
import { WriteAppEvaluate } from '../../scancode';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_scan_code/vehicle_appraise': { params: { pageParam: { nOperatorID: string; vVin: string } } };
  }
}

const { nOperatorID = '', vVin = '' } = paramsOf('zor/views/car_scan_code/vehicle_appraise').pageParam ?? {};
const scores = {
  NSERVICEATTITUDE: '服务态度',
  NCONDITION: '车况',
  NTRANSPEED: '运输速度',
  NSATISFACTION: '总体满意度',
};
type Score = keyof typeof scores;
const rating = makeFields({ NSERVICEATTITUDE: 0, NCONDITION: 0, NTRANSPEED: 0, NSATISFACTION: 0, VEVALUATE: '' });

const commit = () =>
  submit({
    post: (quiet) => WriteAppEvaluate({ VVIN: vVin, NOPRT: nOperatorID, ...rating.now() }, quiet),
    proof: { unclear: '您的评价可能已经提交，目前无法核对。' },
    done: '感谢您的评价！',
    after: () => openEMPWindow('zor/views/car_scan_code/car_scan_code', {}, inPlace),
  });

screen('zor/views/car_scan_code/vehicle_appraise', {
  settings: zorSettings,
  view: () => (
    <Page
      title="车辆评价"
      foot={
        <Button kind="main" onTap={commit}>
          提交评价
        </Button>
      }
    >
      <Card>
        <Row label="VIN">{vVin}</Row>
        {(Object.keys(scores) as Score[]).map((score) => (
          <div key={score} class="row row-tall">
            <span class="row-label">{scores[score]}</span>
            <Stars
              of={5}
              lit={rating.fields[score].value}
              label={scores[score]}
              onRate={(star) => rating.set({ [score]: star })}
            />
          </div>
        ))}
        <TextRow label="评价" value={rating.fields.VEVALUATE} placeholder="请填写对本次送车的评价" />
      </Card>
    </Page>
  ),
});
