import type { ComponentChildren } from 'preact';
import { thumImage } from '../../common/attachment_pictures';
import { dayIn } from '../../common/dates';
import { Code } from '../../common/ui/pieces';
import { TruckEntry, truckAge, truckName } from '../truck_entry';
import type { AppraisedRow } from './services';

interface EntryProps {
  of: AppraisedRow;
  /** The day on which it was appraised. */
  on?: string;
  onTap: () => void;
  children?: ComponentChildren;
}
export const AppraisedEntry = ({ of, on, onTap, children }: EntryProps) => {
  const { PKEY, VASSEBILLNO: BillNo, UPDATEON: UpdateOn = '', CREATEON: CreateOn, DFIRSTREG, NCHARAMILE } = of;
  return (
    <TruckEntry
      title={truckName(of.OCARTYPENAME, of.OSOUPCODE)}
      picture={PKEY ? thumImage(PKEY, { CreateOn, BillNo, UpdateOn }) : undefined}
      onTap={onTap}
    >
      <div class="facts">{truckAge(dayIn(DFIRSTREG), NCHARAMILE)}</div>
      <div class="facts">
        <span>
          <Code>{of.VVIN}</Code>
        </span>
        {children}
      </div>
      <div class="facts">
        {on && <span>{dayIn(on)} 评估</span>}
        <span>{BillNo}</span>
      </div>
    </TruckEntry>
  );
};
