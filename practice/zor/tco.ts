import type { TcoRecord } from '../../src/zor/tco/record';
import { type Answers, done, pageOf, refused } from '../server';
import { customers, type Dealer, dealers, models } from '../world';
import { dictionaryName } from './dictionaries';
import { dealersIn } from './story';

/** What trucks cost and earn for the customers that are firms, and the sums that follow from it. */

const saleTypes = models.map(({ id, code, name }) => ({ ID: id, VTCOSALETYPE: code, VTCOSALETYPENAME: name }));

let stamp = 0;
/** Each save gets another stamp than the one before. */
const newStamp = () => `2026-05-08 09:12:${String(stamp++ % 60).padStart(2, '0')}.0`;
const firms = customers.filter(({ firm }) => firm);
export const tcoRecords: TcoRecord[] = firms.map((customer, at) => {
  const model = models[at % 7]!;
  const transport = `0${(at % 5) + 1}`;
  const dealer = dealers.find(({ city }) => city === customer.city)!;
  return {
    ID: String(81001 + at),
    NDLR: dealer.id,
    DTSTAMP: newStamp(),
    VCUSTOMERCODE: `KH${customer.id}`,
    VCUSTOMERNAME: customer.name,
    VMOBILE: customer.phone,
    VTRANSPORTTYPE: transport,
    VTRANSPORTTYPEDESC: dictionaryName('SVCTCOTRANSPORTTYPE', transport),
    VCONAME: customer.firm,
    VPUBLIC: at % 4 ? '0' : '1',
    NONEWAYDISTANCE: 380 + at * 10,
    NTOTWEIGHT: 49,
    NCARWEIGHT: 15,
    NAVGEMPTYNOLOAD: 10,
    NFULLLOADSPEED: 70,
    NONEWAYFREIGHT: 4200 + at * 90,
    NGOANDBACK: 14,
    NTCOSALETYPE: model.id,
    VTCOSALETYPE: model.code,
    VTCOSALETYPENAME: model.name,
    NCARPRICE: model.price,
    NLOANPROPORTION: 70,
    NLOANRATE: 0.005,
    NLOANTIME: 24,
    NLOANSVCPRICE: 3000,
    NLICENSEPRICE: 800,
    NTRAILERQTY: 1,
    NTRAILERPRICE: 82000,
    NFLEETHARDWAREPRICE: 1200,
    NCARUSELIFE: 5,
    NDRIVERQTY: 2,
    NDRIVERWAGES: 9000,
    NFUELPRICE: 7.4,
    NMANAGEMENT: 600,
    NUREAPRICE: 2.6,
    NTYRELIFE: 120000,
    VTYREBRAND: '01',
    VTYREBRANDNAME: '东岳',
    NTYREPRICE: 1650,
    NTYREQTY: 22,
    NFLEETSVCPRICE: 600,
    NROADTOLL: 1.6,
    NTRACTORINSURANCE: 21000,
    NTRAILERINSURANCE: 4800,
    NFUELCONSUMPTION100: 31.5,
    NUREACONSUMPTION100: 1.6,
    NMAINTENANCESPACE: 60000,
    NMAINTENANCEPRICE: 2400,
    NREPAIRCOST: 0.06,
    NRESETPRICE: model.price,
    NCOMPONENTVALUE: 0,
    VYEARNEWRATE: '5',
    VYEARNEWRATEDESC: '0.44',
    NTECNEWRATE: 0.9,
    NADJVALUE: 0.95,
  };
});

/** The dealers whose records a user sees: those of his office ("sdc"), his own firm, or all. */
const visibleDealers = (orgtype: unknown, id: unknown): Dealer[] => {
  if (orgtype === 'sdc') return dealersIn(id);
  return orgtype === 'dealer' ? dealers.filter((dealer) => dealer.id === id) : dealers;
};

const round = (amount: number) => Number(amount.toFixed(2));
const sum = (items: [string, number][]) => items.reduce((all, [, amount]) => all + amount, 0);
/** All amounts in yuan over the truck's life. */
function analysisOf(record: TcoRecord) {
  const field = (name: string) => Number(record[name] ?? 0);
  const years = field('NCARUSELIFE');
  const months = Math.round(years * 12);
  const trips = field('NGOANDBACK') * 2 * months;
  const kilometres = Math.max(1, trips * field('NONEWAYDISTANCE'));
  const price = field('NCARPRICE') + field('NTRAILERQTY') * field('NTRAILERPRICE') + field('NLICENSEPRICE');
  const loan = (field('NCARPRICE') * field('NLOANPROPORTION')) / 100;
  const groups: [string, [string, number][]][] = [
    [
      '购车成本',
      [
        ['车辆购置', price],
        ['贷款费用', loan * field('NLOANRATE') * field('NLOANTIME') + field('NLOANSVCPRICE')],
      ],
    ],
    [
      '运输成本',
      [
        ['燃油费用', (kilometres * field('NFUELCONSUMPTION100') * field('NFUELPRICE')) / 100],
        ['尿素费用', (kilometres * field('NUREACONSUMPTION100') * field('NUREAPRICE')) / 100],
        ['道路通行费用', kilometres * field('NROADTOLL')],
        ['轮胎消耗费用', (kilometres / field('NTYRELIFE')) * field('NTYREPRICE') * field('NTYREQTY')],
        [
          '保养维修费用',
          (kilometres / field('NMAINTENANCESPACE')) * field('NMAINTENANCEPRICE') + kilometres * field('NREPAIRCOST'),
        ],
      ],
    ],
    [
      '固定成本',
      [
        ['司机工资', months * field('NDRIVERQTY') * field('NDRIVERWAGES')],
        ['保险费用', years * (field('NTRACTORINSURANCE') + field('NTRAILERINSURANCE'))],
        ['管理成本', months * field('NMANAGEMENT') + years * field('NFLEETSVCPRICE') + field('NFLEETHARDWAREPRICE')],
      ],
    ],
  ];
  const cost = sum(groups.flatMap(([, items]) => items));
  const income = trips * field('NONEWAYFREIGHT') * (1 - field('NAVGEMPTYNOLOAD') / 100);
  const used = field('NRESETPRICE') * field('VYEARNEWRATEDESC') * field('NTECNEWRATE') * field('NADJVALUE');
  /** An amount as a whole, for a month and for a kilometre. */
  const figures = (VSTATMODE: string, amount: number) => ({
    VSTATMODE,
    NSUMAMT: round(amount),
    NAMT: round(amount / Math.max(1, months)),
    NMILEAMT: round(amount / kilometres),
  });
  return { months, price, groups, cost, income, used, figures };
}

export default {
  zor: {
    '/TCO/GetTCOInfoList': (asked) => {
      const ids = visibleDealers(asked.orgtype, asked.vDealerID).map(({ id }) => id);
      const dealer = dealers.find(({ code }) => code === asked.vDealerCode);
      const found = tcoRecords
        .filter(({ NDLR }) => ids.includes(String(NDLR)) && (!dealer || NDLR === dealer.id))
        .filter(({ VCUSTOMERCODE }) => String(VCUSTOMERCODE).includes(asked.vCUSTOMERCODE))
        .filter(({ NTCOSALETYPE }) => !asked.vTCOSaleType || String(NTCOSALETYPE) === asked.vTCOSaleType)
        .filter(({ VTRANSPORTTYPE }) => !asked.vTRANSPORTTYPE || VTRANSPORTTYPE === asked.vTRANSPORTTYPE);
      return done(null, pageOf(found, asked.pageNum, asked.pageCount));
    },
    '/TCO/GetTCOSaleTypeList': () => done(null, saleTypes),
    '/TCO/SaveTCOInfo': ({ data, orgtype, vDealerID }) => {
      const at = tcoRecords.findIndex(({ ID }) => ID === data.ID);
      if (at >= 0 && tcoRecords[at]!.DTSTAMP !== data.DTSTAMP) return refused('数据已被他人修改，请重新打开！');
      const saved = {
        ...data,
        ID: String(data.ID || 81001 + tcoRecords.length),
        DTSTAMP: newStamp(),
        NDLR: String(data.NDLR || visibleDealers(orgtype, vDealerID)[0]?.id),
      };
      if (at >= 0) tcoRecords[at] = saved;
      else tcoRecords.unshift(saved);
      return done({ ID: saved.ID, DTSTAMP: saved.DTSTAMP });
    },
    '/TCO/GetTCOInfoAnalysis': ({ data, type }) => {
      const { months, price, groups, cost, income, used, figures } = analysisOf(data);
      // What the truck has cost and earned by each month, in ten thousand yuan.
      if (type === '0')
        return done(
          undefined,
          Array.from({ length: months + 1 }, (_, nyf) => ({
            nyf,
            nljcb: round((price + ((cost - price) * nyf) / months) / 10_000),
            nljsr: round((income * nyf) / months / 10_000),
          })),
        );
      if (type === '1')
        return done(
          { hj: { ...figures('合计', cost), NPERCENT: 100 } },
          groups.map(([name, items]) => ({
            ...figures(name, sum(items)),
            sublist: items.map(([item, amount]) => figures(item, amount)),
          })),
        );
      return done(undefined, [
        figures('收入', income),
        figures('成本', cost),
        figures('利润', income - cost),
        figures('二手车现金价值', used),
      ]);
    },
  },
} satisfies Answers;
