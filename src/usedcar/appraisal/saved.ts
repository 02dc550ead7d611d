import { type CallOptions, call } from '../../common/requests';
import { findIn, newRow, newStamp } from '../../common/ui/submit';
import { type Bill, billData, type customerData, readBill } from './bill';

/** Shows that a new owner was stored, with what the answer to his saving tells. */
export function newOwner(customer: ReturnType<typeof customerData>) {
  const owners = (quiet: CallOptions) =>
    findIn(
      call('/EstimateUserinfo/GetUserInfoList', { vCusName: customer.VCusName, rows: 20, page: 1 }, quiet),
      ({ datalist }) =>
        datalist?.map((owner) => ({
          VCus: owner.VCUS,
          VCusName: owner.VCUSNAME,
          VMobile: owner.VMOBILE,
          VCertificateType: owner.VCERTIFICATETYPE,
          VCertNo: owner.VCERTNO,
        })),
    );
  return newRow(owners, 'VCus', customer, ({ VCus, VCertNo }) => ({ data: { VCus, VCertNo } }));
}

/** The same for an appraisal, new or changed. */
export function savedBill(bill: Bill) {
  const sent = { ...billData(bill), NResetPrice: bill.NResetPrice };
  const { VAsseBillno: vAsseBillno, VVin: vSelect } = sent;
  if (vAsseBillno) {
    const stored = (quiet: CallOptions) =>
      findIn(
        call('/EstimateUserinfo/GetEstimateMessage', { vAsseBillno }, quiet),
        ({ datalist }) =>
          datalist?.map((told) => ({
            ...readBill(told),
            VAsseBillnoM: told.VASSEBILLNOM,
            CreateOn: told.CREATEON,
          }))[0],
      );
    return newStamp(stored, 'UpdateOn', sent, (data) => ({ data }));
  }
  const bills = (quiet: CallOptions) =>
    findIn(call('/EstimateUserinfo/GetCarEstimateList', { vSelect, rows: 20, page: 1 }, quiet), ({ datalist }) =>
      datalist?.map((row) => ({
        VAsseBillno: row.VASSEBILLNO,
        VAsseBillnoM: row.VASSEBILLNOM,
        UpdateOn: row.UPDATEON,
        CreateOn: row.CREATEON,
        VVin: row.VVIN,
        VLicenseTag: row.VLICENSETAG,
        NCharaMile: row.NCHARAMILE,
        OSoupCode: row.OSOUPCODE,
      })),
    );
  return newRow(bills, 'VAsseBillno', sent, (data) => ({ data }));
}
