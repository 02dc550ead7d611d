import './bill_head.css';
import type { ComponentChildren } from 'preact';
import { Code, Entry, Tag, type TagKind } from '../../common/ui/pieces';
import { BillState } from './bill';
import type { BillRow } from './services';

/** Waiting for somebody, ended, or on its way. */
const kindOf = (state: BillState | undefined): TagKind => {
  if (state === BillState.reported) return 'waiting';
  if (state === BillState.complete || state === BillState.rated) return 'done';
  return state === BillState.stopped || state === BillState.deleted ? 'fact' : 'moving';
};

interface Props {
  of: BillRow;
  /** Says who the customer is to the bill, where it stands alone. */
  sender?: string;
  onTap?: () => void;
  /** A word or a button beside the customer. */
  note?: ComponentChildren;
  children?: ComponentChildren;
}
interface PersonProps {
  /** What he is to the bill. */
  as?: string;
  name?: string;
  phone?: string;
}
export const Person = ({ as, name, phone }: PersonProps) => (
  <>
    {(name || phone) && as}
    {name}
    {name && phone && ' / '}
    <Code>{phone}</Code>
  </>
);

interface PlaceProps {
  of: Pick<BillRow, 'vAddress' | 'vBillNo' | 'dCreateTime'>;
  /** Its number isn't the title already. */
  numbered: boolean;
}
export const BillPlace = ({ of: { vAddress, vBillNo, dCreateTime }, numbered }: PlaceProps) => (
  <>
    <span class="bill-place">{vAddress}</span>
    <div class="facts">
      {numbered && (
        <span>
          <Code>{vBillNo}</Code>
        </span>
      )}
      <span>
        <Code>{dCreateTime}</Code>
      </span>
    </div>
  </>
);

/** A bill in a few lines: which vehicle, how far it is, whose, where, and since when. */
export const BillHead = ({ of: bill, sender, onTap, note, children }: Props) => (
  <Entry
    title={bill.vLicence ?? bill.vBillNo}
    tags={<Tag kind={kindOf(bill.vStatus)}>{bill.vStatusName}</Tag>}
    onTap={onTap}
  >
    <div class="bill-sender">
      <span>
        <Person as={sender} name={bill.vCustName} phone={bill.vCustTel} />
      </span>
      {note}
    </div>
    <BillPlace of={bill} numbered={!!bill.vLicence} />
    {children}
  </Entry>
);
