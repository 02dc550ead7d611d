import { call } from '../../common/requests';

const stateNames: Record<string, string> = {
  '01': '正常',
  '02': '销售出库',
  '03': '整备',
  '04': '报废出库',
  '05': '盘亏出库',
  '06': '收购退库',
  '99': '锁定',
};
export const getStateName = (code = '') => stateNames[code] ?? '';

/** @outside The check: the list that asks here always gives a page number. */
export const getCarList = ({ filterStr, nPageIndex }: { filterStr: string; nPageIndex: number }) =>
  call('/Stock/getCarList', { filterStr, nPageIndex, nPageSize: 20 }, { checks: [[!nPageIndex, '丢失nPageIndex！']] });
export const getCarInfo = ({ billNo }: { billNo: string }) =>
  call('/Stock/getCarInfo', { billNo }, { checks: [[!billNo, '丢失billNo！']] });
