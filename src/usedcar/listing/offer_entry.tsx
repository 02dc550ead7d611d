import './offer_entry.css';
import type { ComponentChildren } from 'preact';
import { thumImage } from '../../common/attachment_pictures';
import { TruckEntry, truckName } from '../truck_entry';
import type { OfferRow } from './services';

interface OfferEntryProps {
  of: OfferRow;
  onTap: () => void;
  /** Says whether the truck is on the market. */
  tag: ComponentChildren;
}
export const OfferEntry = ({ of, onTap, tag }: OfferEntryProps) => {
  const { PKEY, CREATEON: CreateOn, VRELEASEDOCNO: BillNo, UPDATEON: UpdateOn = '' } = of;
  return (
    <TruckEntry
      title={truckName(of.OCARTYPECODE, of.OSOUPCODE)}
      picture={PKEY ? thumImage(PKEY, { CreateOn, BillNo, UpdateOn }) : undefined}
      onTap={onTap}
    >
      <div class="offer-price">
        {of.SALPRICE && <b>{of.SALPRICE}万</b>}
        {of.INFOSOURCE && <small>平台来源：{of.INFOSOURCE}</small>}
        {tag}
      </div>
      <div class="facts">{[of.DFIRSTREG, of.LETNORM, of.TRADINGADDR].filter(Boolean).join(' / ')}</div>
      <div class="facts">{of.VDEALERNAME}</div>
    </TruckEntry>
  );
};
