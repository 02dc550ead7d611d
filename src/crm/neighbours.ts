/** Screens that the bills' rules open and call before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    'dud/views/service_support/select_support_type': { params: { vBillNo: string } };
    'dud/views/service_support/support_repairbill_list': { params: { vBillNo: string } };
  }
}

export {};
