/** Screens that the bills' rules open and call before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    /** The photo of an authorisation letter ("01") or a settlement sheet ("02"). */
    'crm/views/repairbill/svc_bill_item': {
      params: { vBillNO: string; vPicID: string; vPicUrl: string; vPageType?: '0' | '1'; vPicType?: '01' | '02' };
    };
    'crm/views/repairbill/svc_bill_create': { params: { VBXBillNO: string } };
    'crm/views/repairbill/attorney_check': { params: { vBillNo: string; vOprtType: string; vType: '01' | '02' } };
  }
}

export {};
