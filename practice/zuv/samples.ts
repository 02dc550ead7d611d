import type { Samples } from '../samples';
import { orders } from './story';

export const samples: Samples = {
  dealer: {
    'zuv/views/order/order_list': () => ({}),
    'zuv/views/order/order_detail': () => ({ vOrderID: orders()[0]!.id }),
  },
};
