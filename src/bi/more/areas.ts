import type { ShowFailure } from '../../common/requests';
import { question } from '../question';

/** What a table of sales estimates is opened with. */
export interface EstimateParams {
  amountType: { vCurYm: string; areaName?: string; areaID: string };
}

export function makeAreas() {
  const areas = question('/SalQuery/GetFinAreaList', ({ datalist = [] }) =>
    datalist.map(({ ID = '', NAME = '' }) => ({ ID, NAME })),
  );
  return { areas, askAreas: (failure?: ShowFailure) => areas.ask({}, { mask: false, failure }) };
}
