import type { CarTypeAnswer, EnginePowerAnswer, ProductAnswer } from './business_opportunity/vehicle';

/** Screens that dealer sales opens and calls before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/tracking_list': {
      params: { cusID?: string; flowID?: string; formalID?: string; singleYN?: 0 | 1 };
    };
    'zuv/views/order/add_order': {
      params: { cusID: string; orderID: string; orderState: string };
      events: {
        refreshCarType: CarTypeAnswer;
        refreshProduct: Omit<ProductAnswer, keyof EnginePowerAnswer> & { carSalPrice: number };
      };
    };
    'launch_dealer/views/loan_calculator': { params: { cusID: string } };
  }
}
