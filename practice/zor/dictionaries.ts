/*
 * Holds fixed lists of codes with their names, and gives them out in two ways: a handler sends a
 * whole list to the client, and `dictionaryName` looks up a single name for other modules. Nothing
 * here changes after loading. An unknown dictionary gives an empty result in both ways, not an
 * error.
 */
import { type Answers, done } from '../server';

/**
 * Pairs keep the order in which the client gets them. As keys of an object, codes such as "10"
 * would move ahead of "00", because JavaScript puts integer-like keys first.
 */
const dictionaries: Record<string, [code: string, name: string][]> = {
  SPCUSLEVEL: [
    ['01', 'C'],
    ['02', 'B'],
    ['03', 'A'],
    ['04', 'AA'],
    ['05', 'AAA'],
    ['06', 'D'],
  ],
  SPINDUSTRY: [
    ['01', '快递快运'],
    ['02', '港口集运'],
    ['03', '煤炭运输'],
    ['04', '砂石建材'],
    ['05', '冷链物流'],
    ['06', '危化品运输'],
  ],
  VTRANSPORTGOODS: [
    ['01', '快递包裹'],
    ['02', '集装箱'],
    ['03', '煤炭'],
    ['04', '砂石料'],
    ['05', '生鲜食品'],
    ['06', '化工液体'],
  ],
  KEYACCOUNTSTATUS: [
    ['00', '录入'],
    ['10', '提交'],
    ['15', '驳回'],
    ['20', '一审通过'],
    ['30', '二审通过'],
    ['40', '确认'],
    ['50', '提前确认'],
  ],
  APPMSGTYPEFORSAL: [
    ['01', '发运通知'],
    ['02', '到货提醒'],
    ['03', '库存预警'],
    ['04', '活动通知'],
  ],
  COSTBREAKDOWN: [
    ['01', '场地租赁费'],
    ['02', '舞台搭建费'],
    ['03', '物料制作费'],
    ['04', '餐饮费'],
    ['05', '礼品费'],
    ['06', '车辆运输费'],
    ['07', '媒体宣传费'],
  ],
  COSTCATEGORY: [
    ['01', '场地'],
    ['02', '搭建'],
    ['03', '物料'],
    ['04', '餐饮'],
    ['05', '礼品'],
    ['06', '宣传'],
  ],
  MARKETPICTURE: [
    ['01', '待审核'],
    ['10', '审核通过'],
    ['15', '商代处退回'],
    ['20', '初审通过'],
    ['25', '不合格'],
    ['30', '合格'],
    ['35', '网络部退回'],
  ],
  FENCECHANGEAPPLYSTATE: [
    ['10', '已保存'],
    ['20', '待审核'],
    ['30', '审核通过'],
    ['40', '审核驳回'],
  ],
  SPAORDERSTAT: [
    ['00', '已删除'],
    ['01', '已下单'],
    ['02', '已审核'],
    ['03', '生产中'],
    ['04', '已入库'],
    ['05', '已发货'],
    ['06', '已到货'],
  ],
  SVCTCOTRANSPORTTYPE: [
    ['01', '快递快运'],
    ['02', '港口集运'],
    ['03', '煤炭运输'],
    ['04', '冷链运输'],
    ['05', '砂石运输'],
  ],
  SVCTCOTYREBRAND: [
    ['01', '东岳'],
    ['02', '黄河'],
    ['03', '泰山'],
  ],
  // By a truck's age in years: which share of a new one it is still worth.
  YEARNEWRATE: ['0.85', '0.72', '0.61', '0.52', '0.44', '0.37', '0.31', '0.26', '0.22', '0.18'].map((rate, at) => [
    String(at + 1),
    rate,
  ]),
};
/**
 * Codes are compared as text, so "1" does not find "01". The year "3" in `YEARNEWRATE` gives
 * "0.61", and "11", which is past the end, gives an empty string.
 */
export const dictionaryName = (dictionary: string, code: string) =>
  dictionaries[dictionary]?.find(([known]) => known === code)?.[1] ?? '';

export default {
  zor: {
    '/SysCommon/GetDictionaryByCode': ({ vDict }) =>
      done(
        null,
        (dictionaries[vDict] ?? []).map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME })),
      ),
  },
} satisfies Answers;
