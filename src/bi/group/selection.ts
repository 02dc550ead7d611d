import { isSet, mappedUser } from '../../common/mapped_user';
import { type Measure, measures, type Plan } from '../measures';
import { today } from '../months';
import type { Query } from '../question';
import type { Code, DetailsPath } from './services';

/** The measures' tabs, as the product-line screens name them to each other. */
export const tabNames = { STD: 'STD', AAK: 'AAK', ORD: 'order', INV: 'stock', PLA: 'scheduling' } as const;
export type MeasureTab = (typeof tabNames)[Measure];
export const measureOf = (tab: MeasureTab | Measure | undefined, otherwise: Measure = 'STD'): Measure =>
  measures.find(({ key }) => key === tab || tabNames[key] === tab)?.key ?? otherwise;

/** What is being looked at on the product-line screens. It travels from window to window as `amountType`. */
export interface Selection {
  /** The month "yyyy-MM" and the day that stands for it, "yyyyMMdd". */
  dateName: string;
  dateValue: string;
  areaName: string;
  areaValue: string;
  /** The product line: QY 牵引, ZH 载货, ZX 自卸, ZY 专用. */
  nav_active_code: string;
  nav_active_name: string;
  /** The measure by the name of its tab, but in `setdate` and `setAmountType` by its code. */
  content_select: MeasureTab | Measure;
  /** The maker's sales company: 0 全国, 1 岚川, 2 北屿, 3 轻卡. For a dealer-side user the same as `dealerid`. */
  companyflage: Code;
  pla_type_code: Plan;
  pla_type_name: string;
  /** A dealer-side user as the field-sales service knows him; empty or 0 for the maker's staff. */
  ZUV_ZOR_UserID: Code;
  ZUV_ZOR_UserCode: string;
  ZUV_ZOR_UserName: string;
  /** What such a user looks at: "0" all his companies, one of them, or his dealer group. */
  dealerid: Code;
  dealeridName: string;
  /** His companies for ordinary and for special-purpose vehicles. */
  ndealerid: Code;
  zy_ndealerid: Code;
}

/** These lines go through conversion works before they are sold. */
export const isConverted = (line: string | undefined) => line === 'ZX' || line === 'ZY';

export const isMakerSide = ({ ZUV_ZOR_UserID }: Partial<Selection>) => !isSet(ZUV_ZOR_UserID);
/** The dealer-side user and his dealer group, as the service wants to hear of them: "-1" stands for no company. */
export function dealerUser() {
  const { userid, companyid, dealer } = mappedUser();
  return { userid, companyid: isSet(companyid) ? companyid! : '-1', group: dealer?.VBLOCID };
}

/** Whose figures a dealer-side user looks at: his group's, those of one company, or those of all his companies. */
export function dealerSide({ dealerid = '', ndealerid, zy_ndealerid }: Partial<Selection>) {
  const { userid, companyid: vcompanyid, group } = dealerUser();
  const isGroup = isSet(group) && String(group) === String(dealerid);
  const companies = isSet(dealerid) ? { ndealerid: dealerid, zy_ndealerid: 0 } : { ndealerid, zy_ndealerid };
  const ids = isGroup ? { ngdealerid: dealerid } : companies;
  return { isGroup, who: { nopratorid: userid, ...ids }, vcompanyid };
}

/** How the maker's staff ask: by company and area, which is the east when none is chosen. */
export const byArea = (selection: Partial<Selection>, vQueryType: string) => ({
  vQueryType,
  vYmd: selection.dateValue || today(),
  ncompanyflage: selection.companyflage || 0,
  vpx: selection.nav_active_code ?? '',
  vtype: selection.areaValue || '东部',
});
/**
 * The path and the data of a question for one measure. Who asks decides which: the maker's staff by company and area,
 * a dealer by his companies, a chairman by his group.
 */
export function measureQuery(selection: Partial<Selection>, vQueryType: string, withPlan = false): Query<DetailsPath> {
  const { dateValue, nav_active_code: vpx = '', pla_type_code } = selection;
  const plan = withPlan ? { vPlaType: pla_type_code || 'pc' } : {};
  const planPart = withPlan ? 'AndPlaType' : '';
  if (isMakerSide(selection))
    return [`/SalQuery/GetDETAILDataByQueryType${planPart}`, { ...byArea(selection, vQueryType), ...plan }];
  const { isGroup, who, vcompanyid } = dealerSide(selection);
  return [
    `/SalQuery/GetDETAILDataBy${isGroup ? 'GroupId' : 'QueryType'}${planPart}ZUV_ZY`,
    { vQueryType, vYmd: dateValue || today(), ...who, vpx, ...plan, vcompanyid },
  ];
}
