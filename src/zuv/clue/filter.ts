import { dayText } from '../../common/dates';
import type { Entry } from '../../common/ui/entries';

/**
 * The lead lists, as their filters tell them apart: hand out, confirm, follow up, then the audits of lost, invalid and
 * turned-out leads.
 */
export type LeadListType = '01' | '02' | '03' | '04' | '05' | '06';

export const textFields = [
  'dReceiveF',
  'dReceiveT',
  'dispatchF',
  'dispatchT',
  'dconfirmF',
  'dconfirmT',
  'auidDateF',
  'auidDateT',
  'vpreOrderSeries',
  'vinformationContent',
  'vcusName',
  'vcusTel',
  // The target province, then its city.
  'VNewRegion',
  'VNewRegionName',
  'VNewDealer',
  'VNewDealerName',
] as const;
export const markFields = ['vdistribute', 'auditState', 'vtelemarketings', 'vclueSrcs', 'failReason'] as const;
export type TextField = (typeof textFields)[number];
export type MarkField = (typeof markFields)[number];
type Codes = readonly string[];
/** A record with a value for each name. */
export const each = <N extends string, V>(names: readonly N[], of: (name: N) => V) =>
  Object.fromEntries(names.map((name) => [name, of(name)])) as Record<N, V>;

/** What a lead list is narrowed by. Dates are "yyyy-MM-dd", or empty where the period is open. */
export interface LeadFilter extends Record<TextField, string>, Record<Exclude<MarkField, 'auditState'>, Codes> {
  /** One code, alone or in a list. The list is empty when it comes from a filter without this row. */
  auditState: string | Codes;
  /** @outside The cities of the chosen province. */
  citys: { value: string; text: string }[];
}

/** How every list begins: what waits, up to today, from all sources. */
export function firstFilter(sources: Codes): LeadFilter {
  const today = dayText();
  return {
    ...each(textFields, () => ''),
    dReceiveT: today,
    dispatchT: today,
    dconfirmT: today,
    auidDateT: today,
    vdistribute: ['0'],
    auditState: '0',
    vtelemarketings: [],
    vclueSrcs: sources,
    failReason: [],
    citys: [],
  };
}

export interface FilterRow {
  label: string;
  /** The lists whose filter has this row. */
  lists: string;
  /** The fields that the row fills: for a period, its first and its last day. */
  fields: readonly [TextField | MarkField, ...TextField[]];
  /** What stands where the user types. */
  hint?: string;
}
const every = '01 02 03 04 05 06';
const filterRows: FilterRow[] = [
  { label: '是否分配', lists: '01', fields: ['vdistribute'] },
  { label: '审核状态', lists: '04 05 06', fields: ['auditState'] },
  { label: '接收日期', lists: every, fields: ['dReceiveF', 'dReceiveT'] },
  { label: '分配日期', lists: '02', fields: ['dispatchF', 'dispatchT'] },
  { label: '确认日期', lists: '03 04 05 06', fields: ['dconfirmF', 'dconfirmT'] },
  { label: '审核日期', lists: '04 05 06', fields: ['auidDateF', 'auidDateT'] },
  { label: '目标城市', lists: '06', fields: ['VNewRegion', 'VNewRegionName', 'VNewDealer', 'VNewDealerName'] },
  { label: '失败原因', lists: '04', fields: ['failReason'] },
  { label: '电话营销专员', lists: every, fields: ['vtelemarketings'] },
  { label: '预购系列', lists: '01 02 03', fields: ['vpreOrderSeries'] },
  { label: '咨询内容', lists: '01 02 03', fields: ['vinformationContent'], hint: '请填写咨询内容' },
  { label: '客户姓名', lists: '01 02 03', fields: ['vcusName'], hint: '请填写客户姓名' },
  { label: '客户电话', lists: '01 02 03', fields: ['vcusTel'], hint: '请填写正确电话' },
  { label: '线索来源', lists: every, fields: ['vclueSrcs'] },
];
export const rowsOf = (type: LeadListType) => filterRows.filter(({ lists }) => lists.includes(type));

const named = (...names: string[]): Entry[] => names.map((text, code) => ({ code: String(code), text }));
/** Whether a list shows leads that were handed out or audited, or those that still wait for it. */
export const stages: Record<'vdistribute' | 'auditState', Entry[]> = {
  vdistribute: named('未分配', '已分配'),
  auditState: named('未审核', '已审核'),
};

export const codesOf = (value: string | Codes | undefined): Codes =>
  typeof value === 'string' ? [value].filter(Boolean) : (value ?? []);
/** The lead pool's services want several codes as a','b','c: in quotes, but without the first and the last one. */
export const joined = (value: string | Codes) => codesOf(value).join("','");
/** The review services want the codes with all their quotes: 'a','b','c'. */
export const changeString = (codes: Codes) => codes.map((code) => `'${code}'`).join(',');

/** The fields about the customer and what he asks for. */
export const customerFields = ['vpreOrderSeries', 'vinformationContent', 'vcusName', 'vcusTel'] as const;
/** Takes these fields from the filter, for a request that has them under the same names. */
export const asked = (filter: LeadFilter, ...names: (TextField | MarkField)[]) =>
  each(names, (name) => joined(filter[name]));

/** Whether a filter differs from the one that the list began with, in a row that the user can see. */
export const isNarrowed = (type: LeadListType, filter: LeadFilter, first: LeadFilter): boolean =>
  rowsOf(type).some(({ fields }) => fields.some((name) => joined(filter[name]) !== joined(first[name])));
