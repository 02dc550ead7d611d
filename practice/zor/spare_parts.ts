import { type Answers, done, refused } from '../server';
import { ago, dayAgo, dealers, dice, happened, pick } from '../world';
import { dictionaryName } from './dictionaries';
import { metres, outlets, type Place } from './story';

/** Spare parts: what lies in which warehouse, who has ordered what, and how far it has come. */

const parts = [
  ['WG9725520072', '钢板弹簧总成', '件'],
  ['WG9925550966', '燃油粗滤器滤芯', '个'],
  ['VG1540080311', '喷油器总成', '支'],
  ['WG9100443050', '制动蹄片', '片'],
  ['AZ9725160390', '离合器从动盘', '件'],
  ['WG1642770001', '驾驶室总成', '台'],
  ['AZ9138510230', '车架纵梁', '根'],
].map(([code, name, unit]) => ({ code: code!, name: name!, unit: unit! }));
type Part = (typeof parts)[number];

const stations = outlets.filter(({ sells }) => !sells);
const centres = [
  { name: '济南备品中心', provinces: ['山东省'] },
  { name: '华北备品中心', provinces: ['河北省'] },
  { name: '中原备品中心', provinces: ['河南省', '江苏省'] },
].map(({ name, provinces }) => ({
  name,
  stations: stations.filter(({ dealer }) => provinces.includes(dealer!.province)),
}));

const roll = dice(1501);
interface Stock {
  part: Part;
  place: Place;
  count: number;
}
const stocks: Stock[] = parts.flatMap((part) =>
  stations.filter(() => roll() < 0.7).map((place) => ({ part, place, count: Math.floor(roll() * 12) })),
);
const stockRow = ({ part, place, count }: Stock) => ({
  VSPACODE: part.code,
  VSPANAME: part.name,
  VUNIT: part.unit,
  NCOUNT: count,
  VWHCODE: place.code,
  VWHNAME: place.name,
  VLNG: place.lng,
  VLAT: place.lat,
});

const stocksOf = (key: string) => stocks.filter(({ part }) => part.code.includes(key.trim()));
/** How much of a part lies in which warehouse. */
export const stockPlaces = (key: string) =>
  stations.flatMap((place) => {
    const there = stocksOf(key).filter((stock) => stock.place === place);
    const NCOUNT = there.reduce((sum, { count }) => sum + count, 0);
    return there.length ? [{ VWHCODE: place.code, VLNG: place.lng, VLAT: place.lat, NCOUNT }] : [];
  });

const stageNames = ['订单下达', '订单审核', '备件生产', '备件入库', '备件发运', '备件到货'];
const couriers = [
  ['01', '百世'],
  ['02', '德邦'],
] as const;
const way = ['安徽省/宿州市', '江苏省/徐州市', '山东省/济宁市', '山东省/泰安市', '山东省/济南市'];
/** The courier's own yard, which the map service doesn't find. */
const yard = '岚川分拨中心';
const events = ['快件已揽收', '到达分拨中心', '离开分拨中心，发往下一站', '到达分拨中心', '派件员正在派件'];

const orders = dealers.flatMap((dealer, which) =>
  Array.from({ length: 14 }, (_, at) => {
    const bulky = at % 3 === 2;
    // How many days ago it was ordered.
    const days = at * 2 + 1;
    // An order reaches its next stage every three days.
    const stage = Math.min(stageNames.length, 1 + Math.floor(days / 3));
    return {
      dealer,
      bulky,
      days,
      stage,
      number: `BJ2026${510011 + which * 400 + at * 7}`,
      // The last two parts are the bulky ones.
      part: bulky ? parts[5 + (at % 2)]! : pick(parts.slice(0, 5), roll()),
      count: bulky ? 1 : 1 + (at % 4),
    };
  }),
);
type Order = (typeof orders)[number];
/** An order that has come to this stage. */
export const orderIn = (stage: number, isBulky = false) =>
  orders.find((one) => one.bulky === isBulky && one.stage === stage)!;
const orderOf = (number: unknown) => orders.find((order) => order.number === number);
/** The courier's number for an order's parcel: a 7 stands in the place of "BJ". */
export const parcelNumber = (order: string) => `7${order.slice(2)}`;
const codeOf = (stage: number) => `0${stage}`;
const momentOf = ({ days }: Order, stage: number) =>
  happened(Math.max(0, days - (stage - 1) * 3), 8 + stage, 20).slice(0, 16);

export default {
  zor: {
    '/SparepartService/GetSparepartStockList': ({ vSpaKey, vWHCode, vLng, vLat }) => {
      const found = stocksOf(vSpaKey);
      if (vWHCode)
        return done(undefined, null, {
          datalist1: found
            .filter(({ place }) => place.code === vWHCode)
            .map((stock, at) => ({ ...stockRow(stock), VLOCATION: `A${at + 1}-0${(stock.count % 8) + 1}` })),
        });
      const here = { lng: vLng, lat: vLat };
      const near = found.toSorted((one, other) => metres(here, one.place) - metres(here, other.place));
      return done({ sparepartCount: stockPlaces(vSpaKey) }, near.map(stockRow));
    },
    '/SparepartService/GetCenterAndServiceList': () =>
      done({
        centerAndServiceList: centres.map((centre) => ({
          vspacntrname: centre.name,
          childrens: centre.stations.map((station) => ({ vdlrname: station.name, vdealerid: station.dealer!.id })),
        })),
      }),
    '/SparepartService/GetSparepartTrackList': (asked) =>
      done(
        null,
        orders
          .filter(({ dealer, bulky }) => dealer.id === asked.vZorDealerId && bulky === (asked.vQueryType === '02'))
          .filter(({ days }) => dayAgo(days) >= asked.vBeginDate && dayAgo(days) <= asked.vEndDate)
          .filter(({ stage }) => !asked.vOrderStatus || codeOf(stage) === asked.vOrderStatus)
          .filter(({ number }) => number.includes(asked.vBillNo))
          .map(({ number, stage, days, part, count }) => ({
            VBILLNO: number,
            VORDERSTATNAME: dictionaryName('SPAORDERSTAT', codeOf(stage)),
            DBILLDATE: dayAgo(days),
            VSPANAME: part.name,
            NCOUNT: count,
          })),
      ),
    '/SparepartService/GetSparepartTrackDetail': ({ vBillNo }) => {
      const order = orderOf(vBillNo);
      if (!order) return refused('未找到该订单！');
      return done({
        currState: codeOf(order.stage),
        trackList: stageNames.map((vStatusName, at) => {
          const isReached = at < order.stage;
          return {
            vStatus: codeOf(at + 1),
            vStatusName,
            nClickFlag: isReached ? 1 : 0,
            dStatusTime: isReached ? momentOf(order, at + 1) : '',
          };
        }),
      });
    },
    '/SparepartService/GetSparepartTrackSubDetail': ({ vBillNo, vSubType }) => {
      const order = orderOf(vBillNo);
      if (!order) return refused('未找到该订单！');
      const { part, count } = order;
      const moment = momentOf(order, Number(vSubType));
      if (vSubType < '05')
        return done(undefined, [
          { VSPACODE: part.code, VSPANAME: part.name, NCOUNT: count, DOPERATE: moment, VOPERATOR: '备品中心 韩立民' },
        ]);
      const [type, name] = couriers[Math.floor(order.days / 2) % 2]!;
      return done({
        subList: Array.from({ length: Math.min(count, 2) }, (_, at) => ({
          VSHIPNO: `${order.number}-${at + 1}`,
          NCOUNT: 1,
          DSHIP: moment,
          VEXPTYPE: type,
          // The dealer fetches the second parcel himself.
          VEXPBILLNO: at ? '' : parcelNumber(order.number),
          VEXPNAME: at ? '' : name,
        })),
      });
    },
    '/SparepartService/GetExpressTraceDetail': ({ vExpressNO }) => {
      const order = orderOf(`BJ${String(vExpressNO).slice(1)}`);
      if (!order) return refused('暂无快递信息！');
      const passed = order.stage > 5 ? way.length : 3;
      return done(
        null,
        way.slice(0, passed).map((place, at) => ({
          // Each dealer has one order whose parcel passed the yard: that of 19 days ago.
          ACCEPTADDRESS: at === 1 && order.days === 19 ? yard : place,
          REMARK: events[at],
          // The parcel was sent twelve days after the order.
          ACCEPTTIME: ago(Math.max(0, order.days - 12 - Math.floor(at / 2)), 8 + at * 3),
        })),
      );
    },
  },
} satisfies Answers;
