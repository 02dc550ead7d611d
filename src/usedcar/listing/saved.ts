import { type CallOptions, call } from '../../common/requests';
import { findIn, newRow, newStamp } from '../../common/ui/submit';
import { readEach } from '../read_each';
import { type Listing, readListing } from './bill';

const storedListing = (VReleaseBillNo: string, quiet: CallOptions) =>
  findIn(
    call('/PublishBill/GetVehicleInfoForPublish', { VReleaseBillNo }, quiet),
    ({ datalist }) => datalist?.map((told) => ({ ...readListing(told), CreateOn: told.CREATEON }))[0],
  );
/** The offers of a truck. Their list tells no VIN, so each is read. */
const listingsOf = async (vQueryondition: string, quiet: CallOptions) =>
  readEach(
    await findIn(
      call('/PublishBill/GetBillForPublish', { vQueryondition, status: '00', rows: 20, page: 1 }, quiet),
      ({ datalist }) => datalist,
    ),
    ({ VRELEASEDOCNO = '' }) => storedListing(VRELEASEDOCNO, quiet),
  );

/** Shows that an offer was stored, new or changed, with what the answer to its saving tells. */
export function savedListing(bill: Listing) {
  const { VReleaseDocNO, VVin } = bill;
  const reply = ({ Pkey: PKey, ...data }: Listing & { CreateOn?: string }) => ({ data: { ...data, PKey } });
  return VReleaseDocNO
    ? newStamp((quiet: CallOptions) => storedListing(VReleaseDocNO, quiet), 'UpdateOn', bill, reply)
    : newRow((quiet: CallOptions) => listingsOf(VVin, quiet), 'VReleaseDocNO', bill, reply);
}
