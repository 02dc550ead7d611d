import { type Answers, done } from '../server';
import {
  besideMonth,
  boughtStock,
  byDay,
  type Counted,
  factoryStock,
  heavy,
  inMonth,
  inYear,
  light,
  lines,
  monthAfter,
  monthTarget,
  onDay,
  type Scope,
  stockOf,
  yearTarget,
} from './story';

/** What lies behind the front page of the nationwide dashboards. */
const groups = [
  { key: 'zzk', name: '中重卡', scope: heavy },
  { key: 'qk', name: '轻卡', scope: light },
  { key: 'lc', name: '岚川', scope: { company: '1' } },
  { key: 'bx', name: '北屿', scope: { company: '2' } },
];
const ratio = (part: number, whole: number) => Math.round((part * 10) / whole) / 10;
const change = (now: number, before: number) => (before ? `${ratio((now - before) * 100, before)}%` : '+∞');
const yearBefore = (month: string) => monthAfter(month, -12);
const monthsUntil = (month: string) =>
  Array.from({ length: Number(month.slice(4)) }, (_, at) => month.slice(0, 4) + String(at + 1).padStart(2, '0'));
/** A count of nothing comes as a text. The number 0 stands for no count, as of a line that a company doesn't make. */
const count = (figure: number, made = true) => (made ? String(figure) : 0);
const isMade = (scope: Scope) => yearTarget('PLA', '202601', scope) > 0;
const open = (orders: number) => Math.round(orders * 0.4);

/** The last thirty days of a month, or of the month up to today. */
function lastDays(month: string, days: number) {
  const now = new Date();
  const end = new Date(Number(month.slice(0, 4)), Number(month.slice(4)), 0);
  const last = end > now ? now : end;
  return Array.from({ length: days }, (_, at) => {
    const day = new Date(last.getFullYear(), last.getMonth(), last.getDate() - days + 1 + at);
    return `${day.getFullYear()}-${String(day.getMonth() + 1).padStart(2, '0')}-${String(day.getDate()).padStart(2, '0')}`;
  });
}
/** Nothing on a 31st that a month doesn't have. */
const sold = (counted: Counted, day: string, scope: Scope) =>
  byDay(counted, day.slice(0, 7), scope)[Number(day.slice(8)) - 1] ?? '';
const dayBefore = (day: string) => {
  const month = monthAfter(day, -1);
  return `${month.slice(0, 4)}-${month.slice(4)}-${day.slice(8)}`;
};
const dayRows = (counted: Counted, month: string, days: number, scope: Scope) =>
  lastDays(month, days).map((THISDAY) => ({
    THISDAY,
    THISCOUNT: sold(counted, THISDAY, scope),
    LASTCOUNT: sold(counted, dayBefore(THISDAY), scope),
  }));
const monthRows = (counted: Counted, month: string, scope: Scope) =>
  monthsUntil(month).map((THISMONTH) => ({
    THISMONTH,
    THISCOUNT: inMonth(counted, THISMONTH, scope),
    LASTCOUNT: inMonth(counted, besideMonth(counted, THISMONTH, -12), scope),
  }));

interface Sales {
  vYm: string;
  vQueryType: string;
  vCurDealer?: string;
}
function sales({ vYm, vQueryType, vCurDealer }: Sales) {
  const counted = vQueryType.endsWith('STD') ? 'STD' : 'AAK';
  const year = vQueryType.includes('Year');
  const type = year ? '年累计' : '月累计';
  const total = (scope: Scope) => (year ? inYear : inMonth)(counted, vYm, scope);
  const target = (scope: Scope) => (year ? yearTarget : monthTarget)(counted, vYm, scope);
  const doneRow = (scope: Scope, name: string) => ({ name, value: total(scope), type, tvalue: target(scope) });
  const restRow = (scope: Scope) => ({ name: '未完成', value: Math.max(0, target(scope) - total(scope)), type });
  const trend = (scope: Scope) =>
    year
      ? monthRows(counted, vYm, scope).map((row) => [
          { MM: row.THISMONTH, VALUE: row.THISCOUNT },
          { MM: yearBefore(row.THISMONTH), VALUE: row.LASTCOUNT },
        ])
      : dayRows(counted, vYm, 30, scope).map((row) => [
          { DD: row.THISDAY.replaceAll('-', ''), VALUE: row.THISCOUNT },
          { DD: dayBefore(row.THISDAY).replaceAll('-', ''), VALUE: row.LASTCOUNT },
        ]);
  const series = (scope: Scope) => {
    const rows = trend(scope);
    return [rows.map(([now]) => now), rows.map(([, before]) => before)];
  };

  if (vCurDealer) {
    const scope = { company: vCurDealer };
    const [AAKTrend, AAKLastTrend] = series(scope);
    return done({
      AAKTrend,
      AAKLastTrend,
      AAKPX: lines.map(({ code, name }) => doneRow({ ...scope, line: code }, name)),
      AAKPXW: lines.map(({ code }) => restRow({ ...scope, line: code })),
    });
  }
  const trends = groups.map(({ key, scope }) => {
    const [now, before] = series(scope);
    return { [`AAKMT${key.toUpperCase()}Year`]: now, [`AAKMT${key.toUpperCase()}Last`]: before };
  });
  const parts = groups.flatMap(({ key, scope }) =>
    lines.map(({ code, name }) => ({ vgroup: key, vpx: code, name, scope: { ...scope, line: code } })),
  );
  const heavier = { value: total({ ...light, line: 'ZX' }) };
  return done({
    ...Object.assign({}, ...trends),
    AAKTotal: [...groups.map(({ scope }) => doneRow(scope, '已完成')), ...(counted === 'STD' ? [heavier] : [])],
    AAKUnfilled: groups.map(({ scope }) => restRow(scope)),
    AAKPXTotal: parts.map(({ scope, name, ...part }) => ({ ...part, ...doneRow(scope, name) })),
    AAKPXUnfilled: parts.map(({ scope, name, ...part }) => ({ ...part, ...restRow(scope) })),
  });
}

interface Month {
  yDate: string;
}
interface CompanyMonth extends Month {
  nCompanyType: string;
}
const byGroup = <Row>(name: string, rows: (scope: Scope) => Row[]) =>
  Object.fromEntries(groups.map(({ key, scope }) => [name + key, rows(scope)]));
const lineOrders = (counting: typeof inMonth, month: string, scope: Scope, unsent: string) =>
  lines.map(({ code, name: VPX }) => {
    const own = { ...scope, line: code };
    const orders = counting('ORD', month, own);
    return { VPX, VCOUNTS: count(orders, isMade(own)), [unsent]: count(open(orders), isMade(own)) };
  });

const orderYear = ({ yDate }: Month) =>
  done(
    byGroup('order_', (scope) => {
      const orders = inYear('ORD', yDate, scope);
      return [{ NQTY: orders, TB: change(orders, inYear('ORD', besideMonth('ORD', yDate, -12), scope)) }];
    }),
  );
const orderTrends = ({ yDate }: Month) =>
  done({
    ...byGroup('order_', (scope) => monthRows('ORD', yDate, scope)),
    ...byGroup('order_vpx_', (scope) => lineOrders(inYear, yDate, scope, 'VNOCOUNTS')),
  });
const orderMonth = ({ yDate }: Month) =>
  done({
    ...byGroup('order_', (scope) => {
      const orders = inMonth('ORD', yDate, scope);
      const before = inMonth('ORD', besideMonth('ORD', yDate, -1), scope);
      return [{ NQTY: orders, NNOTQTY: open(orders), TB: change(orders, before) }];
    }),
    ...byGroup('order_07_', (scope) => dayRows('ORD', yDate, 7, scope)),
    ...byGroup('order_30_', (scope) => dayRows('ORD', yDate, 30, scope)),
    ...byGroup('order_vpx_', (scope) => lineOrders(inMonth, yDate, scope, 'VNOCOUNTS')),
  });
function companyOrders({ yDate, nCompanyType: company }: CompanyMonth) {
  const scope = { company };
  const now = inMonth('ORD', yDate, scope);
  return done({
    order_lc_yeartitle: [
      { THISCOUNT: inYear('ORD', yDate, scope), LASTCOUNT: inYear('ORD', besideMonth('ORD', yDate, -12), scope) },
    ],
    order_lc_yearvpx: lineOrders(inYear, yDate, scope, 'LASTCOUNTS'),
    order_lc_monthrange: monthRows('ORD', yDate, scope).map((row) => ({
      ...row,
      THISMONTH: `${row.THISMONTH.slice(4)}月`,
      BL: row.LASTCOUNT && ratio((row.THISCOUNT - row.LASTCOUNT) * 100, row.LASTCOUNT),
    })),
    order_lc_monthtitle: [
      { THISCOUNTS: open(now), NQTY: now, LASTCOUNT: inMonth('ORD', besideMonth('ORD', yDate, -1), scope) },
    ],
    order_lc_monthvpx: lineOrders(inMonth, yDate, scope, 'LASTCOUNTS'),
    order_lc_dayRangeFor7: dayRows('ORD', yDate, 7, scope),
    order_lc_dayRangeFor30: dayRows('ORD', yDate, 30, scope),
  });
}

type PlanMonth = Month & { vType: string };
const planned = (vType: string): Counted => (vType === 'ydd' ? 'YDD' : 'PLA');
function plans(yDate: string, vType: string, scope: Scope) {
  const counted = planned(vType);
  const both = (of: Scope) => ({
    THISCOUNT: count(inMonth(counted, yDate, of)),
    LASTCOUNT: count(inMonth(counted, monthAfter(yDate), of)),
  });
  const own = groups.slice(2).concat({ key: 'qk', name: '轻卡', scope: light });
  return {
    week: dayRows(counted, yDate, 7, scope).map((row) => ({ ...row, THISCOUNT: String(row.THISCOUNT) })),
    month: dayRows(counted, yDate, 30, scope),
    base: own
      .filter((base) => !scope.company || base.scope.company === scope.company)
      .map((base) => ({ VBASE: `${base.name}基地`, ...both(base.scope) })),
    months: monthRows(counted, yDate, scope),
    year: [{ YEARCOUNT: inYear(counted, yDate, scope) }],
    both,
  };
}
function nationPlans({ yDate, vType }: PlanMonth) {
  const { week, month, base, months, year, both } = plans(yDate, vType, {});
  return done({
    scheduling_titleCount: groups.map(({ key, scope }) => ({
      TITLE: key,
      COUNTS: count(onDay(planned(vType), yDate, scope)),
    })),
    scheduling_dayRangeFor7: week,
    scheduling_dayRangeFor30: month,
    scheduling_base: base,
    scheduling_monthRange: months,
    scheduling_yearCount: year,
    scheduling_vpx: lines.map(({ code, name: VPX }) => {
      const { THISCOUNT, LASTCOUNT } = both({ line: code });
      return { VPX, VCOUNTS: THISCOUNT, LASTCOUNT };
    }),
  });
}
function companyPlans({ yDate, vType, nCompanyType: company }: PlanMonth & CompanyMonth) {
  const { week, month, base, months, year } = plans(yDate, vType, { company });
  const counted = planned(vType);
  const linePlans = lines.map(({ code }) => {
    const scope = { company, line: code };
    const figures = {
      当日: onDay(counted, yDate, scope),
      当月: inMonth(counted, yDate, scope),
      次月: inMonth(counted, monthAfter(yDate), scope),
      年累: inYear(counted, yDate, scope),
    };
    const rows = Object.entries(figures).map(([TITLE, figure]) => ({
      VPX: code,
      TITLE,
      NPLANQTY: count(figure, isMade(scope)),
    }));
    return [`scheduling_lc_vpx_${code.toLowerCase()}`, rows];
  });
  return done({
    scheduling_lc_dayRangeFor7: week,
    scheduling_lc_dayRangeFor30: month,
    scheduling_lc_base: base,
    scheduling_lc_monthRange: months,
    scheduling_lc_yearcount: year,
    ...Object.fromEntries(linePlans),
  });
}

const nationStock = ({ yDate }: Month) => {
  const sales = (scope: Scope) => inMonth('AAK', monthAfter(yDate, -1), scope);
  const row = (total: number, scope: Scope) => {
    const sold = sales(scope);
    return { NQTY: total, VCXB: sold ? String(ratio(total, sold)) : '+∞' };
  };
  return done({
    ...byGroup('stock_cj_', (scope) => {
      const stock = stockOf(yDate, scope);
      return [{ ...row(factoryStock(stock), scope), NOTHERQTY: stock.factory, NOTHERQTY0: stock.factoryLate }];
    }),
    ...byGroup('stock_md_', (scope) => {
      const stock = stockOf(yDate, scope);
      const [NOTHERQTY1, NOTHERQTY2, NOTHERQTY3] = stock.bought;
      return [{ ...row(boughtStock(stock), scope), NOTHERQTY1, NOTHERQTY2, NOTHERQTY3 }];
    }),
  });
};
function companyStock({ yDate, nCompanyType: company }: CompanyMonth) {
  const ofLines = <Row>(row: (scope: Scope) => Row) =>
    lines.map(({ code, name: VPX }) => ({ VPX, ...row({ company, line: code }) }));
  const ofMonths = <Row>(row: (stock: ReturnType<typeof stockOf>) => Row) =>
    monthsUntil(yDate).map((month) => ({ MM: Number(month.slice(4)), ...row(stockOf(month, { company })) }));
  const share = (part: number, whole: number) => (whole ? ratio(part * 100, whole) : '');
  return done({
    stock_lc_cjkc: ofLines((scope) => {
      const stock = stockOf(yDate, scope);
      return { NQTYCOUNTS: factoryStock(stock), VCOUNTS: stock.factory, VCOUNTSNOT: stock.factoryLate };
    }),
    stock_lc_mdkc: ofLines((scope) => {
      const stock = stockOf(yDate, scope);
      const [NQTYCOUNTS1, NQTYCOUNTS2, NQTYCOUNTS3] = stock.bought;
      return { NQTYCOUNTS: boughtStock(stock), NQTYCOUNTS1, NQTYCOUNTS2, NQTYCOUNTS3 };
    }),
    stock_lc_aak: ofLines((scope) => ({ NQTYCOUNTS: inMonth('AAK', monthAfter(yDate, -1), scope) })),
    stock_lc_rangeCJ: ofMonths((stock) => ({ NQTY: factoryStock(stock) })),
    stock_lc_rangeMD: ofMonths((stock) => ({ NQTY: boughtStock(stock) })),
    stock_lc_cjcq: ofMonths((stock) => ({
      NOTHERQTY0: stock.factoryLate,
      QS: share(stock.factoryLate, factoryStock(stock)),
    })),
    stock_lc_mdcq: ofMonths((stock) => ({
      NOTHERQTY3: stock.bought[2],
      QS: share(stock.bought[2], boughtStock(stock)),
    })),
  });
}

export default {
  bi: {
    '/SalQuery/GetAllAAKDetailData': sales,
    '/SalQuery/GetLcAAKDetailData': sales,
    '/SalQuery/GetOrderTableData': orderYear,
    '/SalQuery/GetYearRange': orderTrends,
    '/SalQuery/GetOrderTableDataMonth': orderMonth,
    '/SalQuery/getLCOrder': companyOrders,
    '/SalQuery/GetSchedulingDateAndType': nationPlans,
    '/SalQuery/getLCSchedulingDateAndType': companyPlans,
    '/SalQuery/GetStockCJTableDataMonth': nationStock,
    '/SalQuery/getLCStock': companyStock,
  },
} satisfies Answers;
