import type { Order } from './services';

/** The state of an order that nobody has accepted. */
export const waiting = '20';

/** How an order was paid for: in points, in cash, or both. */
const payments: Record<string, { name: string; price: (order: Order) => string }> = {
  1: { name: '积分支付', price: ({ order_point = 0 }) => `${order_point}积分` },
  2: { name: '现金支付', price: ({ order_amount = 0 }) => `${order_amount}元` },
  3: {
    name: '积分+现金支付',
    price: ({ order_point = 0, order_amount = 0 }) => `${order_point}积分+${order_amount}元`,
  },
};
export const payName = ({ order_pay_type }: Order) => payments[order_pay_type ?? '']?.name ?? '';
export const priceOf = (order: Order) => payments[order.order_pay_type ?? '']?.price(order) ?? '';

/** "2026-03-05 10:20" is 2026年3月5日. */
export const dayOf = (time: string | undefined) => {
  const [year, month, day] = (time ?? '').slice(0, 10).split('-').map(Number);
  return day ? `${year}年${month}月${day}日` : '';
};

/** What the order log is filtered by; the goods' name and the positions of the ranges are for the filter screen alone. */
export const noFilter = {
  order_state: '',
  start_time: '',
  end_time: '',
  goods_id: '',
  goods_name: '',
  min_point: '',
  max_point: '',
  pointIndex: '',
  buyer_name: '',
  buyer_phone: '',
  min_amount: '',
  max_amount: '',
  amountIndex: '',
};
export type OrderFilter = typeof noFilter;
