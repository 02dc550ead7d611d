import { type CallOptions, call } from '../../common/requests';
import { findIn, isOther } from '../../common/ui/submit_old';
import { type Bill, billData, type customerData } from './bill';
import type { AppraisedRow } from './services';

/** Finds a new owner among those on record, as the answer to his saving names him. */
export const findOwner = ({ VCusName, VMobile, VCertNo }: ReturnType<typeof customerData>, quiet: CallOptions) =>
  findIn(
    call('/EstimateUserinfo/GetUserInfoList', { vCusName: VCusName, rows: 20, page: 1 }, quiet),
    ({ datalist }) => {
      const owner = datalist?.find((one) => (one.VMOBILE ?? '') === VMobile && (one.VCERTNO ?? '') === VCertNo);
      return owner && { data: { VCus: owner.VCUS, VCertNo } };
    },
  );

/** Finds an appraisal as it was saved last. A new one is known by its truck and how far that has come. */
export async function findBill(bill: Bill, quiet: CallOptions) {
  const { VVin, NCharaMile } = billData(bill);
  const isThis = (row: AppraisedRow) => row.VVIN === VVin && Number(row.NCHARAMILE) === Number(NCharaMile);
  const number =
    bill.VAsseBillno ||
    (await findIn(
      call('/EstimateUserinfo/GetCarEstimateList', { vSelect: VVin, rows: 20, page: 1 }, quiet),
      ({ datalist }) => datalist?.find(isThis)?.VASSEBILLNO,
    ));
  return (
    number &&
    findIn(call('/EstimateUserinfo/GetEstimateMessage', { vAsseBillno: number }, quiet), ({ datalist }) => {
      const { UPDATEON: UpdateOn, VASSEBILLNOM: VAsseBillnoM, CREATEON: CreateOn } = datalist?.[0] ?? {};
      return isOther(UpdateOn, bill.UpdateOn) && { data: { VAsseBillno: number, VAsseBillnoM, UpdateOn, CreateOn } };
    })
  );
}
