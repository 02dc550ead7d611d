/** A plan for a market activity with its reviews, what it has cost, and the photos that prove both. */
import { computed } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { known } from '../../../common/ui/fact_rows';
import { PhotoGrid } from '../../../common/ui/photo_grid';
import { makePhotos, type Photo } from '../../../common/ui/photos';
import { Card, Entry, Facts, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { paramsOf } from '../../../common/windows';
import { activityName, activityPicture } from '../../market_activity/activities';
import { totalOf } from '../../market_activity/expenses';
import { amount, FactsCard } from '../../market_activity/plans';
import type { ActivityPhoto, ActivityReply, PaperRecord, PastActivity } from '../../market_activity/services';
import { reviewMarks, StateTag } from '../../review_state';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/market_activity/market_active_detail': { params: { vBillNo: string } };
  }
}

/** Photos that belong together: those of an invoice, of another proof, or of something that the activity is judged by. */
interface Group {
  name: string;
  sum?: string;
  photos: Photo[];
}

const { vBillNo = '' } = paramsOf('zor/views/market_activity/market_active_detail');
const photos = makePhotos<Photo>();

const activity = makeReading<ActivityReply>(
  async () => {
    const answer = await call('/MarketActivity/GetActivityDetail', { vBillNo });
    return answer.ok && (answer.reply.data ?? {});
  },
  () => {
    const { invoices, proofs, items } = groups.value;
    photos.show([...invoices, ...proofs, ...items].flatMap((group) => group.photos));
  },
);
const groups = computed(() => {
  const { billImgList = [], billImgList2 = [], imgList = [] } = activity.data.value ?? {};
  return {
    invoices: billImgList.map(invoiceGroup),
    proofs: billImgList2.map(proofGroup),
    items: disposeEventPhotos(imgList),
  };
});

const photoOf = (photo: ActivityPhoto, name?: string): Photo => ({
  id: photo.IMGID,
  name,
  picture: activityPicture(photo),
});
/** The invoice and the check whether it is genuine: the last photo of each. */
function invoiceGroup({ VCOSTNAME = '', NUSEAMT, ITEMS = [] }: PaperRecord): Group {
  const last = (type: string, name: string) => {
    const photo = ITEMS.findLast(({ VTYPE }) => VTYPE === type);
    return photo ? [photoOf(photo, name)] : [];
  };
  const shown = [...last('APPFP', '发票图片'), ...last('APPZW', '真伪查询')];
  return { name: VCOSTNAME, sum: NUSEAMT, photos: shown };
}
const proofGroup = ({ VCOSTNAME = '', NAMT, ITEMS = [] }: PaperRecord): Group => ({
  name: VCOSTNAME,
  sum: NAMT,
  photos: ITEMS.map((photo) => photoOf(photo)),
});
/** The event's photos, grouped by what they prove. */
function disposeEventPhotos(all: NonNullable<ActivityReply['imgList']>): Group[] {
  const items = new Map<string, Group>();
  for (const photo of [...all].sort((one, other) => Number(one.VITEMID) - Number(other.VITEMID))) {
    const { VITEMID = '', VITEMNAME = '' } = photo;
    if (!items.has(VITEMID)) items.set(VITEMID, { name: VITEMNAME, photos: [] });
    items.get(VITEMID)!.photos.push(photoOf(photo));
  }
  return [...items.values()];
}

const Head = ({ of: plan }: { of: PastActivity }) => (
  <Card>
    <Entry title={activityName(plan)}>
      <Facts
        of={known({
          经销商: plan.VDEALERNAME,
          计划部门: plan.VDEPTNAME,
          计划编号: plan.VBILLNO,
          签到人数: plan.SIGNEDCOUNT,
          实到人数: plan.PERSONCOUNT,
          // @outside With a dash. Elsewhere `between` joins the days.
          活动时间: [plan.VPLANBEGINDATE, plan.VPLANENDDATE].filter(Boolean).join(' - '),
          负责人: plan.VMANAGER,
          电话: plan.VMOBILE,
        })}
      />
    </Entry>
  </Card>
);

/** With a title the groups are expenses, which have a total. */
const Photos = ({ title, of }: { title?: string; of: Group[] }) => (
  <>
    {title && of.length > 0 && (
      <Card title={title}>
        <Row label="合计">{amount(totalOf(of.map(({ sum = '' }) => sum)))}</Row>
      </Card>
    )}
    {of.map((group, at) => (
      <Card key={at} title={group.name} note={amount(group.sum)}>
        <PhotoGrid photos={photos} only={(photo) => group.photos.includes(photo)} readOnly />
      </Card>
    ))}
  </>
);

const Details = ({ of: { detail = {}, scoreList, amountList } }: { of: ActivityReply }) => (
  <>
    <FactsCard title="活动信息" texts={{ 活动目的: detail.VACTIVITYAIM, 活动地点: detail.VMEETADDR }} />
    <FactsCard
      title="审核信息"
      of={{
        审核状态: detail.VCHECKSTATENAME && (
          <StateTag code={detail.VCHECKSTATE} name={detail.VCHECKSTATENAME} marks={reviewMarks} />
        ),
        商代处评分: detail.NORGPOINT,
        商代处金额: amount(detail.NFINORGAMT),
        市场部评分: detail.NMARPOINT,
        市场部金额: amount(detail.NFINMARAMT),
      }}
      texts={{ 商代处意见: detail.VORGREMARK, 市场部意见: detail.VMARREMARK }}
    >
      {scoreList?.map(({ VITEMNAME = '', NORGPOINT = '-', NMARPOINT = '-' }) => (
        <Row key={VITEMNAME} label={VITEMNAME}>
          商代处 {NORGPOINT} · 市场部 {NMARPOINT}
        </Row>
      ))}
    </FactsCard>
    <FactsCard title="实际费用" of={{ 合计: amount(detail.NACTUAL) }}>
      {amountList?.map(({ VITEMNAME = '', NPRICE, NQTY, NAMT }) => (
        <Row key={VITEMNAME} label={VITEMNAME}>
          {NPRICE} × {NQTY} = {amount(NAMT)}
        </Row>
      ))}
    </FactsCard>
    <Photos title="发票及验真" of={groups.value.invoices} />
    <Photos title="证明材料" of={groups.value.proofs} />
    <Photos of={groups.value.items} />
  </>
);

screen('zor/views/market_activity/market_active_detail', {
  settings: zorSettings,
  initLoading: activity.load,
  view: () => (
    <Page title="活动计划详情" top={activity.data.value && <Head of={activity.data.value.detail ?? {}} />}>
      <Read of={activity}>{(reply) => <Details of={reply} />}</Read>
    </Page>
  ),
});
