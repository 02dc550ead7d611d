import type { ShowFailure } from '../../common/requests';
import { question } from '../question';

/** A part of the country whose sales a user may see. */
export interface Area {
  ID: string;
  NAME: string;
}
/** What a table of sales estimates is opened with. */
export interface EstimateParams {
  amountType: { vCurYm: string; areaName?: string; areaID: string };
}

export function makeAreas() {
  const areas = question<Area[]>('/SalQuery/GetFinAreaList', (reply) => reply.datalist ?? []);
  return { areas, askAreas: (failure?: ShowFailure) => areas.ask({}, { mask: false, failure }) };
}
