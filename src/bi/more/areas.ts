import type { ShowFailure } from '../../common/requests';
import { question } from '../question';

/** The parts of the country whose sales the user may see. */
export const areas = question('/SalQuery/GetFinAreaList', ({ datalist = [] }) =>
  datalist.map(({ ID = '', NAME = '' }) => ({ ID, NAME })),
);
export const askAreas = (failure?: ShowFailure) => areas.ask({}, { mask: false, failure });
