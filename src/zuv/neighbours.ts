/** Screens that dealer sales opens before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/collect_photo': { params: { cusID: string; hopeDegree: string } };
    'zuv/views/business_opportunity/record_sound': { params: { cusID: string; cusName: string; vClass: 'record' } };
    'zuv/views/order/order_contract': { params: { vOrderID: string; isCanUpload: string } };
    'launch_dealer/views/loan_calculator': { params: { cusID: string } };
  }
}

export {};
