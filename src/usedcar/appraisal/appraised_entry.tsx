import type { ComponentChildren } from 'preact';
import { thumImage } from '../../common/attachment_pictures';
import { formatJsonDate } from '../../common/dates';
import { TruckEntry } from '../truck_entry';

/** An appraisal as the lists give it. */
export interface Appraised {
  VASSEBILLNO: string;
  OCARTYPENAME: string;
  OSOUPCODE: string;
  DFIRSTREG: string;
  NCHARAMILE: string;
  VVIN: string;
  /** The truck's first photo, when there is one. */
  PKEY: string | null;
  CREATEON: string;
  UPDATEON: string;
}

/** Some lists write their days as the service keeps them, others as they are read. */
export const dayOf = (date: string) => formatJsonDate(date) || date;

interface EntryProps {
  of: Appraised;
  /** The day on which it was appraised. */
  on: string;
  onTap: () => void;
  /** What else is to be said. */
  children?: ComponentChildren;
}
export const AppraisedEntry = ({ of, on, onTap, children }: EntryProps) => {
  const { PKEY, VASSEBILLNO: BillNo, UPDATEON: UpdateOn, CREATEON, DFIRSTREG, NCHARAMILE } = of;
  const registered = DFIRSTREG ? `${dayOf(DFIRSTREG)}上牌 / ` : '';
  return (
    <TruckEntry
      title={`${of.OCARTYPENAME}  ${of.OSOUPCODE}马力`}
      picture={PKEY ? thumImage(PKEY, { CreateOn: dayOf(CREATEON), BillNo, UpdateOn }) : undefined}
      onTap={onTap}
    >
      <div class="facts">{`${registered}${NCHARAMILE}万公里`}</div>
      <div class="facts">
        <span>{of.VVIN}</span>
        {children}
      </div>
      <div class="facts">
        <span>{dayOf(on)} 评估</span>
        <span>{BillNo}</span>
      </div>
    </TruckEntry>
  );
};
