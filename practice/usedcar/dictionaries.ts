import { type Answers, done } from '../server';

/** An entry of a list to choose from. */
export interface ListEntry {
  VDICTCHILD: string;
  VDICTCHILDNAME: string;
}
const entries = (given: [code: string, name: string][]): ListEntry[] =>
  given.map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME }));
export const numbered = (...names: string[]) =>
  entries(names.map((name, at) => [String(at + 1).padStart(2, '0'), name]));

/** The lists of choices of the used-car service, by their codes. */
export const dictionaries = {
  USCSex: numbered('男', '女'),
  USCVisitTimes: numbered('首次', '二次', '多次'),
  USCThreadType: numbered('自然到店', '电话邀约', '市场活动', '老客户介绍'),
  USCVisitType: numbered('到店', '电话', '微信', '外出拜访'),
  NewsSource: numbered('朋友介绍', '二手车平台', '短视频', '路过门店', '户外广告', '物流园宣传'),
  AgeRequest: numbered('1年以内', '1-3年', '3-5年', '5年以上'),
  Mileage: numbered('10万公里以内', '10-30万公里', '30-50万公里', '50万公里以上'),
  USCFollowUpType: numbered('电话', '微信', '上门拜访', '邀约到店'),
  USCFollowUpLevel: entries([
    ['H', 'H级（7天内购车）'],
    ['A', 'A级（15天内购车）'],
    ['B', 'B级（30天内购车）'],
    ['C', 'C级（90天内购车）'],
  ]),
  USCDefeatReason: numbered('价格原因', '资金不足', '没有合适车源', '已购新车', '暂不购车', '其他车商成交'),
  USCCusClass: numbered('个人', '单位'),
  USCCertificateType: entries([
    ['01', '身份证'],
    ['02', '营业执照'],
    ['99', '无证件'],
  ]),
  USCVFuelClass: numbered('柴油', '天然气', '纯电动'),
  USCPurchaseWay: numbered('收购', '置换', '寄售'),
  USCLetNorm: numbered('国四', '国五', '国六'),
  // Each condition's code is its share of the price.
  USCCarState: entries([
    ['1', '优'],
    ['0.9', '良'],
    ['0.8', '中'],
    ['0.6', '差'],
  ]),
  USCColor: numbered('珍珠白', '中国红', '宝石蓝', '金属灰'),
} satisfies Record<string, ListEntry[]>;
export type DictionaryCode = keyof typeof dictionaries;

export const nameIn = (list: readonly ListEntry[], code: unknown) =>
  list.find(({ VDICTCHILD }) => VDICTCHILD === code)?.VDICTCHILDNAME ?? '';
export const nameOf = (dictionary: DictionaryCode, code: unknown) => nameIn(dictionaries[dictionary], code);

export default {
  usedCar: {
    '/SysCommon/GetDictionaryByCode': ({ vDict }) =>
      done(null, (dictionaries as Record<string, ListEntry[]>)[vDict] ?? []),
  },
} satisfies Answers;
