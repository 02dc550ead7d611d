import { Row, Tag, type TagKind } from '../../common/ui/pieces';
import { openPage } from '../../common/windows';

interface BillProps {
  vBillNo?: string;
  /** The bill's state and service type, as the support request names them. */
  vStatus?: string;
  vServiceType?: string;
}
/** The repair bill that a request is about, one tap away. */
export const BillRow = (bill: BillProps) => (
  <Row
    label="工单号"
    hint=""
    onTap={
      bill.vBillNo ? () => openPage('crm/views/repairbill/repairmanagetab', { ...bill, vRepairStop: false }) : undefined
    }
  >
    {bill.vBillNo}
  </Row>
);

/** How the tag looks in each state of a request (`vStatues`). In all other states the request is under way. */
const looks: Record<string, TagKind> = { '00': 'waiting', 10: 'waiting', '05': 'fact', 90: 'fact', 50: 'done' };
export const StateTag = ({ vStatues = '', vStatuesName }: { vStatues?: string; vStatuesName?: string }) => (
  <Tag kind={looks[vStatues] ?? 'moving'}>{vStatuesName}</Tag>
);
