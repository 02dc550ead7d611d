import { noFilter } from '../../src/zuv/spare_center/order';
import type { Samples } from '../samples';
import { employees } from './authority';
import { orders } from './points_mall';
import { appointments, drives } from './test_drives';

/** "10" applied for, "20" driven, "30" rated. */
function driveIn(state: string) {
  const { id } = drives.find(({ status }) => status === state)!;
  return { testDriveID: id, testDriveStatus: state };
}
const waiting = () => orders.find(({ order_state }) => order_state === '20')!;
const sent = () => orders.find(({ outbound_time }) => outbound_time)!;
/** An order as a screen has it: every figure is text. */
const told = ({ goods_num, order_pay_type, order_point, ...order }: (typeof orders)[number]) => ({
  ...order,
  goods_num: String(goods_num),
  order_pay_type: String(order_pay_type),
  order_point: String(order_point),
});

export const samples: Samples = {
  dealer: {
    'zuv/views/test_drive/test_drive_list': () => ({}),
    'zuv/views/test_drive/test_drive_details': () => driveIn('30'),
    'zuv/views/test_drive/apply_test_drive': () => driveIn('10'),
    'zuv/views/test_drive/test_drive_evaluate': () => driveIn('20'),
    'zuv/views/test_drive/appt_drive_list': () => ({}),
    'zuv/views/test_drive/appt_drive_select': () => ({ nBookOldID: '' }),
    'zuv/views/test_drive/appt_drive_apply': () => {
      const { id, state } = appointments.find(({ state }) => state === '20')!;
      return { vApptId: id, vExperience: state, vType: '03' };
    },

    'zuv/views/spare_center/exchange_confirmation': () => ({}),
    'zuv/views/spare_center/confirmation_details': () => ({ dataInfo: told(waiting()) }),
    'zuv/views/spare_center/exchange_process': () => ({}),
    'zuv/views/spare_center/process_screening': () => noFilter,
    'zuv/views/spare_center/convert_schedule': () => ({ orderSN: sent().order_sn }),
    'zuv/views/spare_center/coupon_scan': () => ({ MenuParam: '{"vOprtType":"0"}' }),
    'zuv/views/spare_center/center_login': () => ({}),
    'zuv/views/spare_center/parts_center': () => ({}),
    'zuv/views/spare_center/service_station': () => ({}),

    'zuv/views/repair_bill/authority_apply_list': () => ({}),
    'zuv/views/repair_bill/authority_apply_add_person': () => ({}),
    'zuv/views/repair_bill/authority_apply_add_submit': () => employees[0]!,
  },
};
