import type { Sales } from '../measures';
import { officeList } from './office_list';

const columns = [
  ['当日', 'NDAYQTY'],
  ['当月', 'NMONTHQTY'],
  ['月目标', 'NMONTHTASK'],
  ['完成率', 'MONTHCOMPLETE'],
  ['年累计', 'NYEARQTY'],
  ['年目标', 'NYEARTASK'],
  ['完成率', 'YEARCOMPLETE'],
  ['季度进度', 'PROGRESS'],
] as const;

/** Both sales counts have the same columns. */
export const salesOffices = (id: `bi/views/group/detail_${Sales}_area`, measure: Sales) =>
  officeList(id, {
    title: `商代处-${measure}详情`,
    vQueryType: measure,
    columns: () => columns,
    orders: { MONTHCOMPLETE: 'ORDERPERCENT', YEARCOMPLETE: 'ORDERPERCENT', PROGRESS: 'ORDERPERCENT' },
  });
