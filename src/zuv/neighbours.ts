import type { CarTypeAnswer, EnginePowerAnswer, ProductAnswer } from './business_opportunity/vehicle';

/** Screens that dealer sales opens and calls before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/tracking_list': {
      params: { cusID?: string; flowID?: string; formalID?: string; singleYN?: 0 | 1 };
    };
    'zuv/views/business_opportunity/collect_photo': { params: { cusID: string; hopeDegree: string } };
    'zuv/views/business_opportunity/record_sound': { params: { cusID: string; cusName: string; vClass: 'record' } };
    'zuv/views/formal_customer/formal_customer_list': { events: { refreshByIndex: { cusID: string } } };
    'zuv/views/tracking/to_be_tracked_list': {
      events: { refreshTrackList: { newFlag: '0' | '1' }; refreshTrackAcountList: { cusID: string } };
    };
    'zuv/views/order/add_order': {
      params: { cusID: string; orderID: string; orderState: string };
      events: {
        refreshCarType: CarTypeAnswer;
        refreshProduct: Omit<ProductAnswer, keyof EnginePowerAnswer> & { carSalPrice: number };
      };
    };
  }
}
