/** A test drive that is over, to read: the drive, its photos, and how the customer rated it. */
import '../../test_drive/rating.css';
import { computed } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { FactRows } from '../../../common/ui/fact_rows';
import { Button, Card, Empty, Page } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { Stars } from '../../../common/ui/stars';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { set } from '../../test_drive/form';
import { PhotoSlots } from '../../test_drive/photo_slots';
import { readForm } from '../../test_drive/record';
import { RouteView } from '../../test_drive/route_view';
import type { RatedQuestion, Drive as Stored } from '../../test_drive/services';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/test_drive/test_drive_details': { params: { testDriveID: string; testDriveStatus: string } };
  }
}

const { testDriveID = '', testDriveStatus } = paramsOf('zuv/views/test_drive/test_drive_details');

const drive = makeReading(
  async () => {
    const answer = await call('/TestDrive/GetDriveAndEvaluateInfoByID', { TestDriveID: testDriveID });
    return answer.ok && answer.reply;
  },
  // The photos are shown from the form.
  ({ data = {} }) => set(readForm(data)),
);
const evaluation = computed(() => drive.data.value?.datalist ?? []);

/** Completed, but not rated yet. The status comes from the list, which may not have heard of a new rating. */
const isUnrated = computed(() => testDriveStatus === '20' && !drive.data.value?.data?.VUserSign);

const Drive = ({ of }: { of: Stored }) => (
  <>
    <Card title="客户" note={of.VBillno}>
      <FactRows
        of={{
          客户姓名: of.VCusName,
          客户电话: of.VMobile,
          驾驶证号: of.VCertificateNo,
          预约单号: of.nBookNo,
          货物种类: of.vGoodsType,
          运营路线: of.vOperateRoute,
          月均里程: of.vMAvgMileage,
        }}
      />
    </Card>
    <Card title="试驾">
      <FactRows
        of={{
          试驾日期: of.driveDate,
          试驾车牌: of.VLicenseTag,
          试驾车型: of.vProdMixName,
          网点: of.vBidName,
          销售顾问: of.vSalorName,
          试驾专员: of.vPersonName,
          驾训员: of.vDriver,
          试驾城市: `${of.vProvinceName ?? ''} ${of.vCityName ?? ''}`,
          起始里程: of.vBeginMileage,
          终止里程: of.vEndMileage,
        }}
      />
    </Card>
    <Card title="试驾路线">
      <RouteView imgID={of.imgID} vRouteDesc={of.vRouteDesc} />
    </Card>
    <Card title="试驾照片">
      <PhotoSlots readOnly />
    </Card>
    <Card title="客户评价">
      {isUnrated.value ? <Empty>客户还没有评价</Empty> : <Evaluation signature={of.VUserSign} />}
    </Card>
  </>
);

const Rating = ({ of }: { of: RatedQuestion }) => {
  const [most, grade] = [Number(of.VEvaluateSum), Number(of.VEvaluateIndex)];
  return (
    <div class="rating">
      <span>{of.VQusName}：</span>
      {grade >= 1 && grade <= most && <Stars of={most} lit={grade} label={of.VQusName ?? ''} />}
      <b>{of.VEvaluateName}</b>
    </div>
  );
};

const Evaluation = ({ signature }: { signature?: string }) =>
  evaluation.value.length ? (
    <>
      {evaluation.value.map(({ vDictChildName, children }) => (
        <section key={vDictChildName} class="rating-group">
          <h3>{vDictChildName}</h3>
          {children?.map((rated) => (
            <Rating key={rated.NQusID} of={rated} />
          ))}
        </section>
      ))}
      {signature?.startsWith('data:image/') && (
        <figure class="signed">
          <figcaption>客户签名</figcaption>
          <img src={signature} alt="客户签名" />
        </figure>
      )}
    </>
  ) : (
    <Empty>没有评价内容</Empty>
  );

screen('zuv/views/test_drive/test_drive_details', {
  settings: zuvSettings,
  initLoading: drive.load,
  view: () => (
    <Page
      title="试驾详情"
      foot={
        drive.data.value &&
        isUnrated.value && (
          <Button kind="main" onTap={() => openEMPWindow('zuv/views/test_drive/test_drive_evaluate', { testDriveID })}>
            客户评价
          </Button>
        )
      }
    >
      <Read of={drive}>{({ data = {} }) => <Drive of={data} />}</Read>
    </Page>
  ),
});
