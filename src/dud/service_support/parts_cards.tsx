import './expert.css';
import './parts.css';
import { FactRows, known } from '../../common/ui/fact_rows';
import { Button, Card, Facts, Row, Tag } from '../../common/ui/pieces';
import { Tel } from '../../common/ui/tel';
import { openEMPWindow } from '../../common/windows';
import { FoldedText } from './folded_text';
import { type Part, returned, routeOf, routeText } from './parts';
import { ProgressCard } from './progress_card';
import { BillRow, StateTag } from './request_rows';
import type { PartsRequest } from './services';
import { openSupporters } from './supporters';

interface PartsProps {
  vBillNo: string;
  request: PartsRequest;
  parts: readonly Part[];
  /** Opens the choice of a part's route; missing when the viewer may not choose. */
  onDecide?: (part: Part) => unknown;
}
export const PartsCards = ({ vBillNo, request, parts, onDecide }: PartsProps) => (
  <>
    <Card title={vBillNo} note={<StateTag {...request} />}>
      {request.vProblemDes && <FoldedText>{request.vProblemDes}</FoldedText>}
      <BillRow vBillNo={request.nBillNo} vStatus={request.vOrderStatus} vServiceType={request.vServiceType} />
      <FactRows of={known({ 车辆: request.vLicence, 服务站: request.vDealerName })} />
      {request.vApplicantTel && (
        <Row label="申请人">
          {request.vApplicantName} <Tel number={request.vApplicantTel} />
        </Row>
      )}
      <Row label="支持人员" onTap={() => openSupporters(vBillNo)}>
        查看联系方式
      </Row>
    </Card>
    <Card title="需求配件" note={`${parts.length} 项`}>
      {parts.map((part) => (
        <PartEntry key={part.n_spa} vBillNo={vBillNo} part={part} onDecide={onDecide} />
      ))}
    </Card>
    <ProgressCard vBillNo={vBillNo} steps={request.datalist1 ?? []} />
  </>
);

function PartEntry({ vBillNo, part, onDecide }: Pick<PartsProps, 'vBillNo' | 'onDecide'> & { part: Part }) {
  const route = routeOf(part);
  const outcome = route === returned ? 'wrong' : 'done';
  return (
    <div class="part">
      <strong>{part.n_spaname}</strong>
      <Tag kind={part.decided ? outcome : 'fact'}>{routeText(route)}</Tag>
      <Facts
        of={{
          编号: part.n_spa,
          ...known({
            需求: part.nQty && `${part.nQty} 件`,
            跨区: part.nCrossAreaQty && `${part.nCrossAreaQty} 件`,
          }),
        }}
      />
      {part.vRemark && <p>{part.vRemark}</p>}
      <div class="support-buttons">
        <Button
          onTap={() =>
            openEMPWindow('dud/views/service_support/inventory_detail', { vBillNo, vSpaID: part.n_spa ?? '' })
          }
        >
          查看库存
        </Button>
        {onDecide && (
          <Button kind={part.decided ? undefined : 'main'} onTap={() => onDecide(part)}>
            {part.decided ? '修改决策' : '选择线路'}
          </Button>
        )}
      </div>
    </div>
  );
}
