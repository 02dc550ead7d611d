import { dayText, dFormat, getDateFormatYYYYMMDD } from '../../src/common/dates';
import { dealers as known } from '../world';

/**
 * What the dashboards count. Every figure is a sum over the same small cells: a dealer's vehicles of one sales company
 * and one product line in one month, day by day. So a total is always the total of its parts, whichever way it is cut.
 */

export const companies = [
  { code: '1', name: '岚川' },
  { code: '2', name: '北屿' },
  { code: '3', name: '轻卡' },
];
export const lines = [
  { code: 'QY', name: '牵引' },
  { code: 'ZH', name: '载货' },
  { code: 'ZX', name: '自卸' },
  { code: 'ZY', name: '专用' },
];
export const zones = [
  { code: 10, name: '燕赵战区' },
  { code: 20, name: '安徽战区' },
  { code: 30, name: '中原战区' },
  { code: 40, name: '齐鲁战区' },
  { code: 50, name: '东南战区' },
  { code: 60, name: '苏沪战区' },
  { code: 70, name: '江西战区' },
  { code: 80, name: '西部战区' },
  { code: 90, name: '其他战区' },
];

export interface Office {
  id: string;
  name: string;
  area: '东部' | '西部';
  zone: number;
  /** How much the office sells, where an average one sells 1. */
  size: number;
}
/** The first four become offices that the field-sales service has too, by the same ids. */
const places: [province: string, area: Office['area'], zone: number, size: number, cities: string][] = [
  ['山东省', '东部', 40, 2.2, '潍坊 烟台 济宁 淄博 德州 聊城 菏泽'],
  ['河北省', '东部', 10, 1.9, '保定 邯郸 沧州 廊坊 张家口 邢台 承德'],
  ['河南省', '东部', 30, 1.7, '洛阳 南阳 新乡 商丘 周口 信阳 安阳'],
  ['江苏省', '东部', 60, 1.3, '南京 苏州 无锡 连云港 盐城 南通'],
  ['安徽省', '东部', 20, 1.1, '合肥 阜阳 芜湖 蚌埠 六安 滁州'],
  ['浙江省', '东部', 50, 0.9, '杭州 宁波 温州 金华 台州'],
  ['福建省', '东部', 50, 0.6, '福州 厦门 泉州'],
  ['广东省', '东部', 50, 1.2, '广州 佛山 湛江 东莞 深圳 清远'],
  ['江西省', '东部', 70, 0.8, '南昌 赣州 上饶 九江'],
  ['上海市', '东部', 60, 0.4, '上海'],
  ['山西省', '西部', 90, 1.4, '太原 大同 临汾 吕梁 长治 运城'],
  ['内蒙古', '西部', 90, 1.0, '呼和浩特 鄂尔多斯 包头 赤峰'],
  ['陕西省', '西部', 80, 1.1, '西安 榆林 宝鸡 渭南'],
  ['四川省', '西部', 80, 1.0, '成都 绵阳 达州 宜宾 南充'],
  ['重庆市', '西部', 80, 0.6, '重庆 万州'],
  ['云南省', '西部', 80, 0.7, '昆明 曲靖 大理'],
  ['甘肃省', '西部', 80, 0.5, '兰州 天水 酒泉'],
  ['新疆', '西部', 80, 0.8, '乌鲁木齐 喀什 库尔勒'],
  ['湖北省', '西部', 90, 0.9, '武汉 襄阳 宜昌 十堰 荆州'],
  ['湖南省', '西部', 90, 0.7, '长沙 衡阳 岳阳'],
  ['辽宁省', '西部', 90, 0.8, '沈阳 大连 锦州 鞍山 营口'],
];
export const offices: Office[] = places.map(([province, area, zone, size], at) => ({
  id: String(1011 + at),
  name: `${province.replace(/[省市]$/, '')}商代处`,
  area,
  zone,
  size,
}));
export const newestOffice = offices.at(-1)!;
/** The sales regions, as most lists of choices have them. */
export const regions = [
  { ID: '-1', NAME: '全国' },
  { ID: '0', NAME: '东部' },
  { ID: '1', NAME: '西部' },
];
/** The offices of a region, which is given by its name or number; without a region, all offices. */
export function officesIn(region?: string): Office[] {
  const name = regions.find(({ ID, NAME }) => region === ID || region === NAME)?.NAME ?? '全国';
  return offices.filter(({ area }) => name === '全国' || area === name);
}

export interface BoardDealer {
  id: string;
  code: string;
  name: string;
  office: Office;
  city: string;
  size: number;
}
const endings = ['汽贸', '重卡销售', '商用车', '汽车销售'];
/** The dealers whom the other services know too, and one more in each city. */
export const dealers: BoardDealer[] = places.flatMap(([province, , , size, cities], at) => {
  const own = known.filter((dealer) => dealer.province === province);
  const others = cities.split(' ').map((city, number) => ({
    id: String(2100 + at * 10 + number),
    code: `D${1100 + at * 100 + number + 10}`,
    name: `${city}${endings[(at + number) % 4]}`,
    city,
  }));
  const all = [...own, ...others];
  // Each dealer sells somewhat less than the one before him; together they sell what their office does.
  return all.map(({ id, code, name, city }, rank) => ({
    id,
    code,
    name,
    city: city.replace('市', ''),
    office: offices[at]!,
    size: (size * 2 * (all.length - rank)) / (all.length * (all.length + 1)),
  }));
});

/** City offices, each with the sales of one dealer. They make some lists long enough for a second page. */
export const cityOffices = offices.flatMap((office) =>
  dealers
    .filter((dealer) => dealer.office === office)
    .slice(0, 2)
    .map(({ id, city }) => ({ name: `${city}办事处`, office, scope: { dealer: id } })),
);

/** Retail sales, wholesale, orders, scheduling, and pre-orders. */
export type Counted = 'STD' | 'AAK' | 'ORD' | 'PLA' | 'YDD';
/** Which of the last two a screen has chosen: "pc" or "ydd". */
export const planOf = (type: string | undefined) => (type === 'ydd' ? 'YDD' : 'PLA');
/** Schedules and pre-orders know the days to come. */
const isPlan = (counted: Counted) => counted === 'PLA' || counted === 'YDD';
/** Which part of the country's figures is meant. A field that is left out doesn't narrow it down. */
export interface Scope {
  /** Sales companies, "0" or none being all of them. */
  company?: string | number | readonly string[];
  line?: string;
  /** "全国" is all. */
  area?: string;
  office?: string | number;
  /** 0 is all. */
  zone?: number;
  dealer?: string | readonly string[];
}
/** The groups of the nationwide overview. */
export const heavy: Scope = { company: ['1', '2'] };
export const light: Scope = { company: '3' };
/** Of the light trucks, the tippers weigh more than 6 t. */
export const over6t: Scope = { ...light, line: 'ZX' };

/**
 * Random numbers, but always the same ones for the same parts, so that a figure never changes between two questions.
 * It isn't built on `dice`: that would change every figure of the dashboards.
 */
function diceOf(...parts: (string | number)[]): () => number {
  let state = 2166136261;
  for (const letter of parts.join('|')) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);
  return () => {
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 1013904223;
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
}

/** How much is sold in each month of a year, where an average month has 1. */
const seasons = [0.8, 0.6, 1.4, 1.3, 1.1, 1, 0.85, 0.85, 1, 0.95, 1, 1.15];
/** Each company's product lines, with their share of all sales. */
const shares: Record<string, Record<string, number>> = {
  1: { QY: 0.3, ZH: 0.08, ZX: 0.09, ZY: 0.05 },
  2: { QY: 0.07, ZH: 0.1, ZX: 0.03, ZY: 0.04 },
  3: { ZH: 0.16, ZX: 0.03, ZY: 0.05 },
};
/** For each vehicle that STD counts as sold, how many the other measures count. */
const rates: Record<Counted, number> = { STD: 1, AAK: 0.97, ORD: 1.05, PLA: 1.02, YDD: 0.7 };
const kinds = Object.entries(shares).flatMap(([company, of]) =>
  Object.entries(of).map(([line, share]) => ({ company, line, share })),
);
/** What an office of average size sells in an average month. */
const usual = 460;

interface Cell {
  dealer: BoardDealer;
  company: string;
  line: string;
  /** Vehicles on each day of the month, the first at 0. */
  days: number[];
  target: number;
}
const monthOf = (text: string) => text.replace(/\D/g, '').slice(0, 6);
/** The day that a text names after year and month, or 0. */
const dayOf = (text: string) => Number(text.replace(/\D/g, '').slice(6));
const daysIn = (month: string) => new Date(Number(month.slice(0, 4)), Number(month.slice(4)), 0).getDate();
/** The cells that have been made, by measure and month. */
const madeCells = new Map<string, Cell[]>();

/** The newest office has no orders yet in the month that runs. */
const waits = (counted: Counted, month: string, { office }: BoardDealer) =>
  counted === 'ORD' && month === today().slice(0, 6) && office === newestOffice;

/** All cells of a month, made when they are first asked for. */
function cellsOf(counted: Counted, month: string): Cell[] {
  const key = counted + month;
  const made = madeCells.get(key);
  if (made) return made;
  const growth = 1.06 ** (Number(month.slice(0, 4)) - 2025);
  const season = seasons[Number(month.slice(4)) - 1]!;
  const last = daysIn(month);
  const cells = dealers.flatMap((dealer) =>
    kinds.map(({ company, line, share }): Cell => {
      const next = diceOf(counted, month, dealer.id, company, line);
      const expected = dealer.size * share * usual * rates[counted] * season * growth;
      // Rounded up or down at random: always rounded down, small dealers would never sell a vehicle.
      const count = waits(counted, month, dealer) ? 0 : Math.floor(expected * (0.72 + 0.56 * next()) + next());
      const days = Array<number>(last).fill(0);
      // Somewhat more towards the end of the month.
      for (let vehicle = 0; vehicle < count; vehicle++) days[Math.floor(next() ** 0.85 * last)]!++;
      return { dealer, company, line, days, target: Math.ceil(expected * (1.02 + 0.1 * next())) };
    }),
  );
  madeCells.set(key, cells);
  return cells;
}

const among = (value: string, wanted: string | number | readonly string[] | undefined) =>
  wanted === undefined ||
  String(wanted) === '0' ||
  (Array.isArray(wanted) ? wanted.includes(value) : value === String(wanted));
const within =
  ({ company, line, area, office, zone, dealer }: Scope) =>
  (cell: Cell) =>
    among(cell.company, company) &&
    (!line || cell.line === line) &&
    among(cell.dealer.id, dealer) &&
    (!office || cell.dealer.office.id === String(office)) &&
    (!zone || cell.dealer.office.zone === zone) &&
    (!area || area === '全国' || cell.dealer.office.area === area);

export const sum = (figures: readonly number[]) => figures.reduce((all, one) => all + one, 0);
/** With one decimal. */
export const tenth = (figure: number) => Math.round(figure * 10) / 10;
export const percent = (part: number, whole: number) => (whole ? tenth((part * 100) / whole) : 0);
export const percentText = (part: number, whole: number) => (whole ? `${percent(part, whole)}%` : '-');

const today = () => getDateFormatYYYYMMDD(new Date());

/** Vehicles on each day of a month, the first at 0. Nothing has happened yet on the days to come, but much is scheduled. */
export function byDay(counted: Counted, month: string, scope: Scope = {}): number[] {
  const ym = monthOf(month);
  const days = Array<number>(daysIn(ym)).fill(0);
  for (const cell of cellsOf(counted, ym).filter(within(scope)))
    for (const day of days.keys()) days[day]! += cell.days[day]!;
  if (isPlan(counted)) return days;
  const now = today();
  return days.map((count, at) => (ym + dFormat(at + 1) <= now ? count : 0));
}
/** The count of one day, written with or without dashes; undefined when the month doesn't have that day. */
export const onDate = (counted: Counted, day: string, scope?: Scope): number | undefined =>
  byDay(counted, day, scope)[dayOf(day) - 1];
/**
 * The count of a month, given by any text that begins with year and month. If the text has a day too, the month counts
 * up to that day.
 */
export function inMonth(counted: Counted, month: string, scope?: Scope): number {
  return sum(byDay(counted, month, scope).slice(0, dayOf(month) || 31));
}
/** What is scheduled for the whole month of a day, also for the days still to come. */
export const plannedInMonth = (day: string, scope: Scope) => inMonth('PLA', day.slice(0, 6), scope);
/** The months of a year as "yyyyMM": from January to `month`, or the first `count` of them. */
export const fromJanuary = (month: string, count = Number(monthOf(month).slice(4))) =>
  Array.from({ length: count }, (_, at) => monthOf(month).slice(0, 4) + dFormat(at + 1));
/** The count from January to the end of `month`, or up to the day if `month` has one. */
export const inYear = (counted: Counted, month: string, scope?: Scope) =>
  sum(fromJanuary(month).map((one) => inMonth(counted, one === monthOf(month) ? month : one, scope)));
/** The count of a month's latest day: today while the month runs, otherwise its last day. */
export function onLatestDay(counted: Counted, month: string, scope?: Scope): number {
  const days = byDay(counted, month, scope);
  return days[monthOf(month) === today().slice(0, 6) ? new Date().getDate() - 1 : days.length - 1]!;
}

export const monthTarget = (counted: Counted, month: string, scope: Scope = {}) =>
  sum(
    cellsOf(counted, monthOf(month))
      .filter(within(scope))
      .map(({ target }) => target),
  );
export const yearTarget = (counted: Counted, month: string, scope?: Scope) =>
  sum(fromJanuary(month, 12).map((one) => monthTarget(counted, one, scope)));
/** How many of these orders still wait for their vehicles. */
export const undelivered = (orders: number) => Math.round(orders * 0.4);

/** The month so many months later, "yyyyMM". */
export function monthAfter(month: string, months = 1): string {
  const ym = monthOf(month);
  return monthOf(dayText(0, new Date(Number(ym.slice(0, 4)), Number(ym.slice(4)) - 1 + months)));
}
/** The same day so many months later, "yyyyMMdd", also where that month doesn't have it. */
export const sameDay = (day: string, months: number) => monthAfter(day, months) + day.slice(-2);

/**
 * The month to compare a month with, so many months before or after it. While a month runs, the other counts only up to
 * the same day; schedules are complete from the start, so whole months are compared.
 */
export function besideMonth(counted: Counted, month: string, months: number): string {
  const runs = monthOf(month) === today().slice(0, 6) && !isPlan(counted);
  return runs ? sameDay(today(), months) : monthAfter(month, months);
}
/** The months of a year up to this one, each beside the same one of the year before. */
export const monthRows = (counted: Counted, month: string, scope: Scope) =>
  fromJanuary(month).map((THISMONTH) => ({
    THISMONTH,
    THISCOUNT: inMonth(counted, THISMONTH, scope),
    LASTCOUNT: inMonth(counted, besideMonth(counted, THISMONTH, -12), scope),
  }));
/**
 * The last `count` days of a month, each beside the same day of the month before, which may not have it. They end with
 * the day that `month` names, or else with the month's last day, but never after today.
 */
export function dayRows(counted: Counted, month: string, count: number, scope: Scope) {
  const ym = monthOf(month);
  const end = new Date(Number(ym.slice(0, 4)), Number(ym.slice(4)) - 1, dayOf(month) || daysIn(ym));
  const last = new Date(Math.min(Date.now(), +end));
  return Array.from({ length: count }, (_, at) => {
    const THISDAY = dayText(at + 1 - count, last);
    return {
      THISDAY,
      THISCOUNT: onDate(counted, THISDAY, scope)!,
      LASTCOUNT: onDate(counted, sameDay(THISDAY, -1), scope) ?? '',
    };
  });
}

/** Where unsold vehicles stand, and for how long. */
export interface Stock {
  /** The maker's own: in time, and overdue. */
  factory: number;
  factoryLate: number;
  /** The dealers': up to three months, up to six, longer. */
  bought: [number, number, number];
  /** At the conversion works, and on the road. */
  refit: number;
  transit: number;
}
export const factoryStock = ({ factory, factoryLate }: Stock) => factory + factoryLate;
export const boughtStock = ({ bought }: Stock) => sum(bought);

/** The stock at the end of a month, by what the dealers sell. */
export function stockOf(month: string, scope: Scope = {}): Stock {
  const stock: Stock = { factory: 0, factoryLate: 0, bought: [0, 0, 0], refit: 0, transit: 0 };
  for (const cell of cellsOf('AAK', monthOf(month)).filter(within(scope))) {
    const next = diceOf('stock', monthOf(month), cell.dealer.id, cell.company, cell.line);
    const part = (share: number) => Math.floor(cell.target * share * (0.7 + 0.6 * next()) + next());
    stock.factory += part(0.62);
    stock.factoryLate += part(0.11);
    stock.bought[0] += part(0.9);
    stock.bought[1] += part(0.24);
    stock.bought[2] += part(0.07);
    // Tractors and cargo trucks need no conversion.
    if (cell.line === 'ZX' || cell.line === 'ZY') stock.refit += part(0.3);
    stock.transit += part(0.12);
  }
  return stock;
}

/** Each product line's stock, and what was sold of it last month. */
export function stockOfLines(month: string, scope: Scope) {
  const parts = lines.map(({ code, name: VPX }) => {
    const part = { ...scope, line: code };
    return { VPX, stock: stockOf(month, part), sold: inMonth('AAK', monthAfter(month, -1), part) };
  });
  return {
    factory: parts.map(({ VPX, stock }) => ({
      VPX,
      NQTYCOUNTS: factoryStock(stock),
      VCOUNTS: stock.factory,
      VCOUNTSNOT: stock.factoryLate,
    })),
    bought: parts.map(({ VPX, stock }) => {
      const [NQTYCOUNTS1, NQTYCOUNTS2, NQTYCOUNTS3] = stock.bought;
      return { VPX, NQTYCOUNTS: boughtStock(stock), NQTYCOUNTS1, NQTYCOUNTS2, NQTYCOUNTS3 };
    }),
    sold: parts.map(({ VPX, sold }) => ({ VPX, NQTYCOUNTS: sold })),
  };
}
