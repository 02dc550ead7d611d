import {
  boughtStock,
  type Counted,
  factoryStock,
  inMonth,
  inYear,
  monthAfter,
  monthTarget,
  offices,
  onDay,
  type Scope,
  stockOf,
  yearTarget,
} from './story';

type Row = (month: string, scope: Scope, plan?: string) => object;
/** A row for each business office of an area. */
export const byOffice =
  (row: Row): ((month: string, scope: Scope, plan?: string) => object[]) =>
  (month, scope, plan) =>
    offices
      .filter(({ area }) => !scope.area || scope.area === '全国' || area === scope.area)
      .map(({ id, name }) => ({ VORGTEXT: name, ...row(month, { ...scope, office: id }, plan), ORDERQTY: '1' }));

const percent = (part: number, whole: number) => (whole ? `${Math.round((part * 1000) / whole) / 10}%` : '-');
const change = (now: number, before: number) => percent(now - before, before);

const sales =
  (counted: Counted): Row =>
  (month, scope) => {
    const [now, task] = [inMonth(counted, month, scope), monthTarget(counted, month, scope)];
    const [year, yearTask] = [inYear(counted, month, scope), yearTarget(counted, month, scope)];
    const begun = (Number(month.slice(4, 6)) - 1) % 3;
    const quarter = [0, 1, 2].map((at) => monthAfter(month, at - begun));
    const sum = (count: typeof inMonth, months: string[]) =>
      months.reduce((all, one) => all + count(counted, one, scope), 0);
    return {
      NDAYQTY: onDay(counted, month, scope),
      NMONTHQTY: now,
      NMONTHTASK: task,
      MONTHCOMPLETE: percent(now, task),
      NYEARQTY: year,
      NYEARTASK: yearTask,
      YEARCOMPLETE: percent(year, yearTask),
      PROGRESS: percent(sum(inMonth, quarter.slice(0, begun + 1)), sum(monthTarget, quarter)),
      // What is behind stands first.
      ORDERPERCENT: '0',
    };
  };
const orders: Row = (month, scope) => {
  const now = inMonth('ORD', month, scope);
  return {
    NDAYQTY: onDay('ORD', month, scope),
    NMONTHQTY: now,
    HB: change(now, inMonth('ORD', monthAfter(month, -1), scope)),
    NYEARTHQTY: inYear('ORD', month, scope),
    TB: change(now, inMonth('ORD', monthAfter(month, -12), scope)),
    NNOTQTY: Math.round(now * 0.4),
    ORDERHTB: '1',
  };
};
const scheduling: Row = (month, scope, plan) => {
  const counted = plan === 'ydd' ? 'YDD' : 'PLA';
  const before = stockOf(monthAfter(month, -1), scope);
  const [now, factory, bought] = [inMonth(counted, month, scope), factoryStock(before), boughtStock(before)];
  return {
    NMONTHQTY: now,
    NLASTMONTHQTY: inMonth(counted, monthAfter(month), scope),
    NQTY0: factory,
    NQTY1: factory + now,
    NQTY2: bought,
    NQTY3: factory + now + bought,
  };
};
export const officeMeasures = {
  STD: byOffice(sales('STD')),
  AAK: byOffice(sales('AAK')),
  order: byOffice(orders),
  scheduling: byOffice(scheduling),
};
