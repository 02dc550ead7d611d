import type { Answers } from '../server';
import { dayAgo, dice, pick } from '../world';
import { answered } from './bills';
import { vehicles } from './story';

/** Fleets whose repairs the extended warranty pays, and the stations that they drive to. */
const fleets = ['山东泉城物流有限公司', '鲁运快递', '中原冷链运输集团'].map((name, at) => ({ id: 601 + at, name }));
const towns =
  '济南历城 济南长清 青岛城阳 青岛黄岛 烟台福山 潍坊寒亭 临沂兰山 菏泽牡丹 徐州铜山 郑州中牟 石家庄正定 天津北辰';
/** Each station repairs for two of the fleets. */
export const stations = towns.split(' ').flatMap((town, at) =>
  fleets
    .filter((_fleet, position) => (at + position) % 3)
    .map(({ id }) => ({
      nInstID: id,
      nDealer: 7001 + at,
      vDealerName: `${town}${at % 4 === 2 ? '重型汽车维修服务有限责任公司' : '服务站'}`,
    })),
);
const roll = dice(19);
const costs = Array.from({ length: 90 }, (_, at) => {
  const station = pick(stations, roll());
  return {
    ...station,
    vInstName: fleets.find(({ id }) => id === station.nInstID)!.name,
    vLicence: pick(vehicles, roll()).licence,
    DJsdCreated: dayAgo(Math.floor(at / 3)),
    nDeferredCost: Math.round(roll() * 480000) / 100,
  };
});

export default {
  crm: {
    '/BillTest/GetCostStatisticsInit': () =>
      answered({
        vDataList: stations,
        vDataList2: fleets.map(({ id, name }) => ({ nInstID: id, vInstName: name })),
      }),
    '/BillTest/QueryCostStatistics': ({ vBeginDate, vEndDate, nInstID, nDealer, vLicence }) => {
      const found = costs.filter(
        (cost) =>
          cost.DJsdCreated >= vBeginDate &&
          cost.DJsdCreated <= vEndDate &&
          (!Number(nInstID) || cost.nInstID === Number(nInstID)) &&
          (!Number(nDealer) || cost.nDealer === Number(nDealer)) &&
          cost.vLicence.includes(vLicence),
      );
      const sum = found.reduce((all, { nDeferredCost }) => all + nDeferredCost, 0);
      return answered({
        vData: { nDeferredTotal: sum.toFixed(2) },
        vDataList: found.map((cost) => ({ ...cost, nDeferredCost: cost.nDeferredCost.toFixed(2) })),
      });
    },
  },
} satisfies Answers;
