/** A published care visit, to read. Its publication can be cancelled; then it can be worked on again. */
import { signal } from '@preact/signals';
import { format } from '../../../common/dates';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { previewPhotos } from '../../../common/ui/photo_preview';
import { Button, Card, LongRow, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit';
import { Tel } from '../../../common/ui/tel';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import { CostList } from '../../customer_visit/cost_card';
import type { CostRow } from '../../customer_visit/costs';
import { photoClass, visitPicture } from '../../customer_visit/pictures';
import {
  buyCarInfoOf,
  GetVisitQuestionnaireDetail,
  noAnswers,
  type VehicleUse,
} from '../../customer_visit/questionnaire';
import { Answers } from '../../customer_visit/questionnaire_cards';
import { type CareVisit, CustomerCard, GetCustomerMaintenance } from '../../customer_visit/visit';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_visit/check_customer_visit': { params: { nDetailid: string } };
  }
}

const { nDetailid = '' } = paramsOf('zor/views/customer_visit/check_customer_visit');

const visitData = signal({} as CareVisit);
const visitDataList = signal<readonly CostRow[]>([]);
const vehicleUsageList = signal<readonly VehicleUse[]>([]);
const switchActive = signal('1');
const switchBuyCar = signal(false);
const buyCarInfo = signal(noAnswers);

const visit = makeReading(
  async () => {
    const answer = await GetCustomerMaintenance(nDetailid);
    return answer.ok && answer.reply;
  },
  async ({ datalist, datalist1 }) => {
    if (datalist?.[0]) {
      visitData.value = datalist[0];
      visitDataList.value = datalist1 ?? [];
    }
    const { VCUSCODE, VCUSLEVEL } = visitData.peek();
    const questions = await GetVisitQuestionnaireDetail({ vID: nDetailid, vCusCode: VCUSCODE, vCusLevel: VCUSLEVEL });
    if (!questions.ok) return;
    const data = questions.reply.data ?? {};
    vehicleUsageList.value = data.useStatusList ?? [];
    switchBuyCar.value = !!data.buyList?.length;
    buyCarInfo.value = buyCarInfoOf(data);
  },
);

/** The photo may have been replaced since: each look fetches it anew. */
function getPhotoInfo() {
  const { ID2 } = visitData.peek();
  previewPhotos([{ picture: visitPicture(ID2, format(new Date(), 'yyyyMdhms'), ID2, photoClass) }]);
}

const cancelPublish = () =>
  submit({
    question: '确认要取消发布么?',
    post: (quiet) => call('/CustomerVisit/CancelPublish', { vId: visitData.peek().ID2 }, quiet),
    done: '取消发布成功',
    after() {
      fire('zor/views/customer_visit/customer_visit_list', 'refreshData');
      closeWindow();
    },
  });

const Visit = () => {
  const { VVISITORTEL, VCUSOTHER1, VCUSOTHER2, VCARESUMMARY, NBUDGET } = visitData.value;
  return (
    <>
      <CustomerCard visit={visitData.value} />
      <Card title="拜访情况">
        <Row label="走访人电话">{VVISITORTEL && <Tel number={VVISITORTEL} />}</Row>
        <Row label="购车阶段">{VCUSOTHER1}</Row>
        <LongRow label="现有车辆情况">{VCUSOTHER2}</LongRow>
        <LongRow label="情况总结">{VCARESUMMARY}</LongRow>
        <Row label="拜访照片" hint="查看" onTap={getPhotoInfo} />
      </Card>
      <CostList rows={visitDataList.value} total={NBUDGET} />
      <Answers
        vehicles={vehicleUsageList.value}
        switchActive={switchActive}
        buys={switchBuyCar.value}
        info={buyCarInfo.value}
      />
    </>
  );
};

screen('zor/views/customer_visit/check_customer_visit', {
  settings: zorSettings,
  initLoading: visit.load,
  view: () => (
    <Page
      title="关怀拜访"
      foot={
        visitData.value.ID2 && (
          <Button kind="danger" onTap={cancelPublish}>
            取消发布
          </Button>
        )
      }
    >
      <Read of={visit}>
        <Visit />
      </Read>
    </Page>
  ),
});
