import { type CallOptions, call } from '../../common/requests';
import { Card, Row } from '../../common/ui/pieces';
import { Tel } from '../../common/ui/tel';
import { LevelTags } from './plans';
import type { CareVisit } from './services';

export const GetCustomerMaintenance = (vDetailId: string, options?: CallOptions) =>
  call('/CustomerVisit/GetCustomerMaintenance', { vDetailId }, options);

/** The states of a stored visit: a saved one can still be published, a published one can only be read. */
export const saved = '02';
export const published = '03';

/** How near the customer is to buying. The service stores the position in this list. */
export const stages = ['暂无购车计划', '了解阶段', '比较阶段', '洽谈阶段', '即将成交', '已购车'].map((text, at) => ({
  code: String(at),
  text,
}));

/** @outside Visits to these customers are published without a code from a text message. */
const trusted = ['公司级传承客户', '商代处级传承客户', 'A级大客户'];
/** "E": an AA visit, which needs no code either. */
export const needsVerification = (level: string, VKAFLAG = '') => level !== 'E' && !trusted.includes(VKAFLAG);

export const CustomerCard = ({ visit }: { visit: CareVisit }) => (
  <Card>
    <Row label="客户">
      {visit.VCUSNAME} <LevelTags {...visit} />
    </Row>
    {visit.VMOBILE && (
      <Row label="客户电话">
        <Tel number={visit.VMOBILE} />
      </Row>
    )}
    <Row label="开展日期">{visit.DCAREACTIVITY}</Row>
    <Row label="走访人">{visit.VVISITORNAME}</Row>
  </Card>
);
