import type { Samples } from '../samples';
import { applications, approvers, type Claim, claims, type DocumentKind, documents } from './story';

/** A document that waits. */
const waiting = (kind: DocumentKind) => () => {
  const { id, state } = documents.find((one) => one.kind === kind && one.state === '10')!;
  return { VDOVID: id, VFINISHSTATE: state };
};
const [approver, { levels }] = Object.entries(approvers)[0]!;
/** A claim that waits for this approver. */
const decidable = (kind: Claim['kind']) => () => ({
  V_COMPANYID: '1',
  V_ID: claims.find((one) => one.kind === kind && one.state === `${levels[0]}0`)!.id,
  V_LEVEL: String(levels[0]),
  OPERATORID: approver,
  LEVELS: levels.map(String),
});
const filter = () => ({
  orderStatusHolder: ['10'],
  majorClaimsHolder: [],
  submitDatesHolder: '3',
  reviewedLevelsHolder: ['1', '2'],
});

export const samples: Samples = {
  maker: {
    'zrx/views/pre_order_list': () => ({}),
    'zrx/views/pre_order_detail': waiting('preOrder'),
    'zrx/views/reduction_list': () => ({}),
    'zrx/views/reduction_detail': waiting('reduction'),
    'zrx/views/monitor_extraction_car_list': () => ({}),
    'zrx/views/monitor_extraction_car_detail': waiting('monitored'),
    'zrx/views/cash_extraction_car_list': () => ({}),
    'zrx/views/cash_extraction_car_detail': waiting('cash'),
    'zrx/views/stock_transfer_list': () => ({}),
    'zrx/views/stock_transfer_detail': waiting('transfer'),
    'zrx/views/major_claims_list': () => ({}),
    'zrx/views/major_claims_detail': decidable('major'),
    'zrx/views/claims_filter': filter,
    'zrx/views/goodwill_claims_list': () => ({}),
    'zrx/views/goodwill_claims_detail': decidable('goodwill'),
    'zrx/views/goodwill_claims_filter': filter,
    'zrx/views/produceApply_list': () => ({}),
    'zrx/views/produceApply_detail': () => ({ applyId: applications[0]!.id, navType: '0', vflag: 0 }),
    'zrx/views/produceApply_config_detail': () => ({ nsalb017id: applications[0]!.id }),
    'zrx/views/board_AAKRanking': () => ({}),
  },
};
