import { type Answers, done, type Handler } from '../server';
import { lineMeasures } from './line_measures';
import { lineStock, modelStock, officeStock } from './line_stock';
import { scopeOf } from './scopes';
import type { Scope } from './story';

/** What a screen asks about one product line. */
export interface LineQuestion {
  /** "yyyyMMdd". */
  day: string;
  scope: Scope;
  /** "pc" or "ydd", where it is asked for. */
  plan?: string;
}
/** All measures are asked for at the same paths. */
const measures: Record<string, (question: LineQuestion) => object> = { ...lineMeasures, INV: lineStock };
const line: Handler = (data) =>
  done(measures[data.vQueryType]?.({ day: data.vYmd, scope: scopeOf(data), plan: data.vPlaType }) ?? {});

/** A row for each business office of an area. */
const officeRows: Record<string, (month: string, scope: Scope) => object[]> = { stock: officeStock };
const byOffice: Handler = (data) => done(null, officeRows[data.vQueryType]?.(data.vYm, scopeOf(data)) ?? []);

const stockOfModels: Handler = (data) => done(modelStock(data.vYmd ?? data.vYm, scopeOf(data)));

export default {
  bi: {
    '/SalQuery/GetDETAILDataByQueryType': line,
    '/SalQuery/GetDETAILDataByQueryTypeZUV_ZY': line,
    '/SalQuery/GetDETAILDataByGroupIdZUV_ZY': line,
    '/SalQuery/GetDETAILDataByQueryTypeAndPlaType': line,
    '/SalQuery/GetDETAILDataByQueryTypeAndPlaTypeZUV_ZY': line,
    '/SalQuery/GetDETAILDataByGroupIdAndPlaTypeZUV_ZY': line,
    '/SalQuery/GetSDCDetailAreaData': byOffice,
    '/SalQuery/GetDetailStockTopData': stockOfModels,
    '/SalQuery/GetDetailStockTopDataDMSN': stockOfModels,
    '/SalQuery/Get_Group_DetailStockTopDataDMSN': stockOfModels,
  },
} satisfies Answers;
