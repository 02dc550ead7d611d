import type { Check } from '../../common/checks';
import { dayText, parseDate } from '../../common/dates';
import type { Entry } from '../../common/ui/entries';
import { type Change, emptyDate, type Form, isUnset } from './record';

/** Days until a date; negative when it has passed, or is none. */
function daysUntil(date: string, today: string): number {
  const [from, to] = [parseDate(today), parseDate(date)];
  return from && to ? Math.round((to.getTime() - from.getTime()) / 86_400_000) : -1;
}

/** How soon a customer of each level buys: the last day of its span, and the day that a choice of the level fills in. */
const levels = [
  { level: 'H', last: 7, proposed: 1, failure: '预购日期应在7日内，请重新选择！' },
  { level: 'A', last: 30, proposed: 8, failure: '预购日期应在7-30日内，请重新选择！' },
  { level: 'B', last: 90, proposed: 31, failure: '预购日期应在30-90日内，请重新选择！' },
  { level: 'C', last: Number.POSITIVE_INFINITY, proposed: 91, failure: '预购日期应在90日以上，请重新选择！' },
] as const;
const levelIn = (days: number) => levels.find(({ last }) => days <= last)!.level;

/** The customer's status and level, as they follow from the planned purchase date. */
export function countHopeDegree(date: string, today: string, dictionary: readonly Entry[]): Change {
  // @outside A day in the past counts like one in the future: three days ago gives the same level as in three days.
  const level = levelIn(Math.abs(daysUntil(date, today)));
  const entry = dictionary.find(({ code }) => code === level);
  return {
    vSta: '00',
    vStaName: '潜在',
    ...(entry && { vHopeDegree: level, vHopeDegreeName: entry.text }),
  };
}

/** The planned purchase date against the level: a missing one is proposed, a wrong one is told of and stays. */
export function countDEstimateBuyDate(
  { vHopeDegree, dEstimateBuyDate: date }: Pick<Form, 'vHopeDegree' | 'dEstimateBuyDate'>,
  today: string,
): { change?: Change; failure?: string } {
  const rule = levels.find(({ level }) => level === vHopeDegree);
  if (!rule) return {};
  if (!date) return { change: { dEstimateBuyDate: dayText(rule.proposed, parseDate(today)!) } };
  const days = daysUntil(date, today);
  return days >= 0 && levelIn(days) === rule.level ? {} : { failure: rule.failure };
}

/** The steps of the deal probability. */
export const rates = [
  { name: '0%', code: '' },
  { name: '25%', code: '01' },
  { name: '50%', code: '02' },
  { name: '75%', code: '03' },
  { name: '100%', code: '04' },
];
/** One of these steps, under the form's names. */
export type DealRate = Pick<Form, 'vBusinessDealRateName' | 'vBusinessDealRate'>;
/** "25%" as a number; 0 where there is none yet. */
export const percentOf = (name: string) => Number.parseInt(name, 10) || 0;

const noDate = (date: string) => !date || date === emptyDate;
const noNumber = (typed: unknown) => !Number(typed);
/**
 * Leaves checks out while their row is locked: the user could not correct the value, and so could never save the rest.
 */
export const unless = (locked: boolean, ...checks: Check[]) => (locked ? [] : checks);
/** What each deal probability after the first requires in addition to the one before it. */
const missing: ((form: Form) => Check[])[] = [
  (form) => [
    ...unless(
      form.intentLocked,
      [isUnset(form.nProfile2ID), '品系不能为空，请重新选择！', '品系'],
      [isUnset(form.nProfile3ID), '驱动形式不能为空，请重新选择！', '驱动形式'],
      [!form.vEnginePower, '发动机功率不能为空，请重新选择！', '发动机功率'],
      [isUnset(form.nProfile1ID), '驾驶室类型不能为空，请重新选择！', '驾驶室类型'],
      [noDate(form.dEstimateBuyDate), '预购日期不能为空，请重新选择！', '预购日期'],
    ),
    // Some cities, such as 东莞市, have no counties.
    [!form.vBuyCity, '意向上牌城市不能为空，请重新选择！', '意向上牌城市'],
    [!form.vSettleWay2, '购买方式不能为空，请重新选择！', '购买方式'],
    [noNumber(form.nCount), '预购数量不能为空或0，请重新输入！', '预购数量'],
  ],
  (form) => [
    [!form.vCare1Name, '购车关注点不能为空，请重新输入！', '购车关注点'],
    [noNumber(form.nFullWeight), '满载总量不能为空或0，请重新输入！', '满载总量(吨)'],
    [!form.vMainGoods, '主要运输货物不能为空，请重新选择！', '主要运输货物'],
    [!form.vMRouteStart1 || !form.vMRouteStart2, '主要运输路线不能为空，请重新选择！', '主要运输路线'],
    [!form.vFWCommSpeed, '满载常用车速不能为空，请重新选择！', '满载常用车速'],
  ],
  (form) => [
    [!form.vPriceLevel, '购车预算不能为空，请重新选择！', '购车预算'],
    [noDate(form.dRequireDate), '要货日期不能为空，请重新选择！', '要货日期'],
    [!form.vToBuyWay, '首增换购不能为空，请重新选择！', '首增换购'],
    [!form.vCompareModel, '比较品牌不能为空，请重新选择！', '比较品牌'],
    [!form.vTransportIndustry, '运输行业不能为空，请重新选择！', '运输行业'],
  ],
  (form) => [
    [!form.vCertificateType, '证件类型不能为空，请重新选择！', '证件类型'],
    [!form.vCusCard, '证件号码不能为空，请重新输入！', '证件号码'],
    [!form.cConfirmationYN, '请选择验证通过！', '是否通过验证'],
  ],
];

/** What the chosen deal probability still lacks. */
export function checkCusPR(form: Form): Check[] {
  const name = form.vBusinessDealRateName;
  const step = rates.findIndex((rate) => rate.name === name);
  return missing
    .slice(0, Math.max(step, 0))
    .flatMap((checksOf) => checksOf(form))
    .map(([fails, text, row]) => [fails, `成交概率为${name},${text}`, row]);
}

/**
 * The deal probability follows the filled fields while they reach more than the opportunity had at the start. `step`
 * counts the changes of the record. The first two come from loading it, so they only settle what that start is.
 */
export function setCusPR(form: Form, step: number): Change {
  const lacking = missing.findIndex((checksOf) => checksOf(form).some(([fails]) => fails));
  // -1, when nothing is lacking, is the last step.
  const { name, code } = rates.at(lacking)!;
  const reached: Change = { vPRNameTemp: name, vPRTemp: code };
  if (step < 2 || percentOf(name) <= percentOf(form.vPRNameOld)) return reached;
  if (step === 2) return { ...reached, vPRNameOld: name };
  return { ...reached, vBusinessDealRateName: name, vBusinessDealRate: code };
}

/**
 * The user has chosen a probability on the main screen's bar. It stays until the filled fields reach more than they do
 * at this moment, and more than the choice.
 */
export const refreshAddCusPR = ({ vPRNameTemp }: Form, chosen: DealRate): Change => ({
  vBusinessDealRate: chosen.vBusinessDealRate,
  vBusinessDealRateName: chosen.vBusinessDealRateName,
  vPRNameOld:
    percentOf(vPRNameTemp) > percentOf(chosen.vBusinessDealRateName) ? vPRNameTemp : chosen.vBusinessDealRateName,
});
