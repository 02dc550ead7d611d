import { type CallOptions, call } from '../../common/requests';
import { findIn, isOther } from '../../common/ui/submit_old';
import type { Listing } from './bill';

/** Finds an offer as it was saved last. A new one is known by its truck, which can have only one. */
export async function findListing({ VReleaseDocNO, VVin, UpdateOn: old }: Listing, quiet: CallOptions) {
  const asked = { vQueryondition: VVin, status: '00', rows: 20, page: 1 };
  const number =
    VReleaseDocNO ||
    (await findIn(
      call('/PublishBill/GetBillForPublish', asked, quiet),
      ({ datalist }) => datalist?.find((row) => row.VVIN === VVin)?.VRELEASEDOCNO,
    ));
  return (
    number &&
    findIn(call('/PublishBill/GetVehicleInfoForPublish', { VReleaseBillNo: number }, quiet), ({ datalist }) => {
      const { PKEY: PKey, UPDATEON: UpdateOn, CREATEON: CreateOn } = datalist?.[0] ?? {};
      return isOther(UpdateOn, old) && { data: { PKey, VReleaseDocNO: number, UpdateOn, CreateOn } };
    })
  );
}
