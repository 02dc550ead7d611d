/** A published care visit, to read. Its publication can be cancelled; then it can be worked on again. */
import { format } from '../../../common/dates';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { previewPhotos } from '../../../common/ui/photo_preview';
import { Button, Card, Failed, LongRow, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { findIn, newState, submit } from '../../../common/ui/submit';
import { Tel } from '../../../common/ui/tel';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import { CostList } from '../../customer_visit/cost_card';
import { attachedPicture, photoClass } from '../../customer_visit/pictures';
import { answersOf, GetVisitQuestionnaireDetail } from '../../customer_visit/questionnaire';
import { AnswerCards } from '../../customer_visit/questionnaire_cards';
import type { CareVisit } from '../../customer_visit/services';
import { CustomerCard, GetCustomerMaintenance, published, saved } from '../../customer_visit/visit';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_visit/check_customer_visit': { params: { nDetailid: string } };
  }
}

const { nDetailid = '' } = paramsOf('zor/views/customer_visit/check_customer_visit');

const reading = makeReading(async () => {
  const answer = await GetCustomerMaintenance(nDetailid);
  if (!answer.ok) return;
  const { datalist: [visit = {}] = [], datalist1: costs = [] } = answer.reply;
  const asked = { vID: nDetailid, vCusCode: visit.VCUSCODE, vCusLevel: visit.VCUSLEVEL };
  const questions = await GetVisitQuestionnaireDetail(asked);
  return { visit, costs, answers: questions.ok ? answersOf(questions.reply.data ?? {}) : undefined };
});
const idNow = () => reading.data.peek()?.visit.ID2 ?? '';

/**
 * The photo is asked for by its visit and its class. It may have been replaced since, so each look fetches it anew: the
 * time serves as a new stamp.
 * @outside The time has no leading zeros.
 */
function getPhotoInfo() {
  const picture = attachedPicture(idNow(), format(new Date(), 'yyyyMdhms'), idNow(), photoClass);
  previewPhotos([{ picture }]);
}

const cancelPublish = () =>
  submit({
    question: '确认要取消发布么?',
    post: (quiet) => call('/CustomerVisit/CancelPublish', { vId: idNow() }, quiet),
    proof: newState(
      (quiet) => findIn(GetCustomerMaintenance(nDetailid, quiet), ({ datalist }) => datalist?.[0]?.VTATUS),
      published,
      [saved],
    ),
    changed: () => fire('zor/views/customer_visit/customer_visit_list', 'refreshData'),
    done: '取消发布成功',
    after: () => closeWindow(),
  });

const Visit = ({ visit }: { visit: CareVisit }) => {
  const { VVISITORTEL, VCUSOTHER1, VCUSOTHER2, VCARESUMMARY } = visit;
  return (
    <>
      <CustomerCard visit={visit} />
      <Card title="拜访情况">
        <Row label="走访人电话">
          <Tel number={VVISITORTEL} />
        </Row>
        <Row label="购车阶段">{VCUSOTHER1}</Row>
        <LongRow label="现有车辆情况">{VCUSOTHER2}</LongRow>
        <LongRow label="情况总结">{VCARESUMMARY}</LongRow>
        <Row label="拜访照片" hint="查看" onTap={getPhotoInfo} />
      </Card>
    </>
  );
};

screen('zor/views/customer_visit/check_customer_visit', {
  settings: zorSettings,
  initLoading: reading.load,
  view: () => (
    <Page
      title="关怀拜访"
      foot={
        reading.data.value?.visit.ID2 && (
          <Button kind="danger" onTap={cancelPublish}>
            取消发布
          </Button>
        )
      }
    >
      <Read of={reading}>
        {({ visit, costs, answers }) => (
          <>
            <Visit visit={visit} />
            <CostList rows={costs} total={visit.NBUDGET} />
            {answers ? <AnswerCards of={answers} /> : <Failed onRetry={reading.load}>问卷加载失败</Failed>}
          </>
        )}
      </Read>
    </Page>
  ),
});
