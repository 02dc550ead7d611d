import { Facts } from '../../common/ui/pieces';

/** A change that was asked for an outlet's fence. */
export interface FenceChange {
  VBRANCHNAMESHORT: string;
  /** "longitude,latitude" of the old centre and of the new one. */
  VCENTER: string;
  VUPDATECENTER: string;
  VREASON?: string;
  VAPPLYNAME?: string;
  DAPPLYTIME?: string;
}

export const ChangeFacts = ({ of: { VAPPLYNAME, DAPPLYTIME, VREASON } }: { of: FenceChange }) => (
  <Facts
    of={{
      ...(VAPPLYNAME && { 申请人: VAPPLYNAME }),
      ...(DAPPLYTIME && { 申请时间: DAPPLYTIME }),
      ...(VREASON && { 变更原因: VREASON }),
    }}
  />
);
