import type { Check } from '../../common/checks';

/** What a truck costs and earns for one customer, by the service's own field names. */
export type TcoRecord = Record<string, string | number | null | undefined>;

/** What the list of records is narrowed by. */
export interface TcoFilter {
  vCUSTOMERCODE: string;
  vDealerCode: string;
  /** A TCO vehicle type's id. */
  vTCOSaleType: string;
  vTRANSPORTTYPE: string;
}
export const noFilter: TcoFilter = { vCUSTOMERCODE: '', vDealerCode: '', vTCOSaleType: '', vTRANSPORTTYPE: '' };

export interface Field {
  name: string;
  label: string;
  /** An empty unit keeps its space, so that the field lines up with those that have one. */
  unit?: string;
  /** What a new record holds. */
  start: string | number;
  /** The analysis needs the field: a text must not be empty, and an amount not 0. */
  required?: boolean;
  isAmount?: boolean;
}
export interface Section {
  key: string;
  name: string;
  fields: Field[];
}
const text = (name: string, label: string): Field => ({ name, label, start: '', required: true });
/** An amount that the analysis needs starts at 1, any other at 0. */
const amount = (name: string, label: string, unit: string, start: 0 | 1 = 1): Field => ({
  name,
  label,
  unit,
  start,
  required: start === 1,
  isAmount: true,
});
/** A field that isn't shown: the service fills it in, or it is set together with the field beside it. */
const hidden = (name: string, start: string | number = ''): Field => ({ name, label: '', start });

/** All fields, grouped as in the form and in the order in which they are sent. */
export const sections: Section[] = [
  {
    key: 'customer',
    name: '客户运营',
    fields: [
      hidden('ID'),
      hidden('NDLR'),
      hidden('DTSTAMP'),
      text('VCUSTOMERCODE', '客户代码'),
      text('VCUSTOMERNAME', '客户名称'),
      text('VTRANSPORTTYPE', '运输类型'),
      hidden('VTRANSPORTTYPEDESC'),
      text('VMOBILE', '联系电话'),
      text('VCONAME', '公司名称'),
      { name: 'VPUBLIC', label: '共享客户', start: '0' },
      amount('NONEWAYDISTANCE', '单程距离', 'km'),
      amount('NTOTWEIGHT', '满载时车货总质量', '吨'),
      amount('NCARWEIGHT', '空载时车重', '吨'),
      amount('NAVGEMPTYNOLOAD', '平均空驶率', '%', 0),
      amount('NFULLLOADSPEED', '满载速度', 'km/h'),
      amount('NONEWAYFREIGHT', '单程运费', '元'),
      amount('NGOANDBACK', '月均往返次数', '次'),
    ],
  },
  {
    key: 'purchase',
    name: '购车贷款',
    fields: [
      text('NTCOSALETYPE', 'TCO车型代码'),
      hidden('VTCOSALETYPE'),
      hidden('VTCOSALETYPENAME'),
      amount('NCARPRICE', '车辆价格', '元'),
      amount('NLOANPROPORTION', '贷款比例', '%', 0),
      amount('NLOANRATE', '贷款月利率', '', 0),
      amount('NLOANTIME', '贷款期限', '月', 0),
      amount('NLOANSVCPRICE', '贷款服务费', '元', 0),
      amount('NLICENSEPRICE', '代理上牌费', '元', 0),
      amount('NTRAILERQTY', '挂车数量', '台', 0),
      amount('NTRAILERPRICE', '挂车价格', '元', 0),
      amount('NFLEETHARDWAREPRICE', '车队管理系统硬件价格', '元', 0),
    ],
  },
  {
    key: 'running',
    name: '运行成本',
    fields: [
      amount('NCARUSELIFE', '车辆使用年限', '年'),
      amount('NDRIVERQTY', '每车配备司机数', '人'),
      amount('NDRIVERWAGES', '司机月工资', '元', 0),
      amount('NFUELPRICE', '燃油价格', '元/升'),
      amount('NMANAGEMENT', '每月每台车管理费', '元'),
      amount('NUREAPRICE', '每公升尿素单价', '元'),
      amount('NTYRELIFE', '轮胎寿命', 'km'),
      text('VTYREBRAND', '轮胎品牌'),
      hidden('VTYREBRANDNAME'),
      amount('NTYREPRICE', '单个轮胎价格', '元'),
      amount('NTYREQTY', '每车轮胎数', '个'),
      amount('NFLEETSVCPRICE', '车队管理系统年服务费', '元', 0),
      amount('NROADTOLL', '平均每公里过路费', '元'),
      amount('NTRACTORINSURANCE', '年度牵引车保险', '元'),
      amount('NTRAILERINSURANCE', '年度挂车保险', '元'),
      amount('NFUELCONSUMPTION100', '百公里油耗', '升'),
      amount('NUREACONSUMPTION100', '百公里尿素消耗', '升'),
      amount('NMAINTENANCESPACE', '保养间隔', 'km'),
      amount('NMAINTENANCEPRICE', '每次保养费用', '元'),
      amount('NREPAIRCOST', '每公里维修成本', '元'),
    ],
  },
  {
    key: 'used',
    name: '二手车价值',
    fields: [
      amount('NRESETPRICE', '重置成本 R', '元', 0),
      amount('NCOMPONENTVALUE', '实体性贬值 Cv', '', 0),
      // The rate's code is the years of use, which start at 1 too.
      hidden('VYEARNEWRATE', 1),
      { name: 'VYEARNEWRATEDESC', label: '年限成新率 y', unit: '', start: '' },
      amount('NTECNEWRATE', '技术成新率 t', '', 0),
      amount('NADJVALUE', '调整系数 γ', '', 0),
    ],
  },
];
const fields = sections.flatMap((section) => section.fields);
const amounts = new Set(fields.filter(({ isAmount }) => isAmount).map(({ name }) => name));

/** A new record, or one of the list's, in which fields that it lacks are empty. */
export const recordOf = (given?: TcoRecord | null): TcoRecord => ({
  ...Object.fromEntries(fields.map(({ name, start }) => [name, given ? '' : start])),
  ...given,
});

/** The record as it is sent: typed amounts are turned from text into numbers. */
export const sentOf = (record: TcoRecord): TcoRecord =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name, amounts.has(name) && value ? Number(value) : value]),
  );

export const isZero = (value: unknown) => Number(value ?? 0) === 0;

const required = fields.filter((field) => field.required);
/** What must be filled in before a record can be saved: first the texts, then the amounts. */
export const saveChecks = (record: TcoRecord): Check[] => [
  ...required
    .filter(({ isAmount }) => !isAmount)
    .map(({ name, label }): Check => [(record[name] ?? '') === '', `${label}不能为空!`, label]),
  ...required
    .filter(({ isAmount }) => isAmount)
    .map(({ name, label }): Check => [isZero(record[name]), `${label}不能为0!`, label]),
];
