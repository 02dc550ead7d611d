/*
 * Lays out the details of a technical request as a stack: the request itself, then its experts,
 * then its progress. Everything comes from the one `detail` object, and only `Experts` gets it
 * whole, together with the set of those online.
 */
import { FactRows, known } from '../../common/ui/fact_rows';
import { Card, Row } from '../../common/ui/pieces';
import { Tel } from '../../common/ui/tel';
import { StoredAttachments } from './attachment_tiles';
import { Experts } from './experts';
import { FoldedText } from './folded_text';
import { ProgressCard } from './progress_card';
import { openDiagnosisRecord } from './remote';
import { BillRow, StateTag } from './request_rows';
import { readsDiagnoses, type TechnicalDetail } from './technical';

interface TechnicalProps {
  detail: TechnicalDetail;
  /** The experts who can be connected. */
  online: ReadonlySet<string>;
}
/**
 * The applicant's row is left out when the viewer is the applicant himself, and the diagnosis row
 * appears only where `readsDiagnoses` allows it. The product name is shown only behind a licence
 * number, never alone. The facts are split over two `FactRows` so that the applicant's row can
 * stand between them.
 */
export function TechnicalCards({ detail, online }: TechnicalProps) {
  const { request, viewer, steps, attachments } = detail;
  return (
    <>
      <Card title={request.vBillNO} note={<StateTag {...request} />}>
        <FoldedText>{request.vProblemDes ?? ''}</FoldedText>
        <StoredAttachments of={attachments} />
        <BillRow vBillNo={request.vBxBillNO} vStatus={request.vOrderStatus} vServiceType={request.vServiceType} />
        <FactRows
          of={known({
            车辆: request.vLicence && `${request.vLicence} ${request.vProductName ?? ''}`,
            服务站: request.vDealerName,
          })}
        />
        {request.vApplicantId !== viewer.id && (
          <Row label="申请人">
            {request.vApplicantName} <Tel number={request.vApplicantTel} />
          </Row>
        )}
        <FactRows of={known({ 申请时间: request.dApplyTime })} />
        {readsDiagnoses(viewer) && (
          <Row label="远程诊断" onTap={() => openDiagnosisRecord(viewer, request.vBxBillNO)}>
            查看诊断记录
          </Row>
        )}
      </Card>
      <Experts detail={detail} online={online} />
      <ProgressCard vBillNo={request.vBillNO ?? ''} steps={steps} />
    </>
  );
}
