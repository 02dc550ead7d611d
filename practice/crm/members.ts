import type { Answers } from '../server';
import { dealers, dice } from '../world';
import { answered } from './bills';

const day = 86400000;

/** What the members of the service network reported, by channel. */
export default {
  crm: {
    '/BillTest/GetBranchList': () =>
      answered({ vDataList: dealers.map(({ id, name }) => ({ nId: id, vBranchName: `${name}服务站` })) }),
    '/BillTest/GetBranchRepairBillReport': ({ vBeginDate, vEndDate, nBranchId, vServiceType }) => {
      const days = Math.round((Date.parse(vEndDate) - Date.parse(vBeginDate)) / day) + 1;
      // Reports a day for each service type; 13, for all types together, is their sum.
      const busy = { 1: 6, 2: 3, 3: 4 }[vServiceType] ?? 13;
      return answered({
        vDataList: dealers
          .filter(({ id }) => !nBranchId || id === nBranchId)
          .map(({ id, name }) => {
            const roll = dice(Number(id) + Math.floor(Date.parse(vBeginDate) / day));
            const count = (share: number) => Math.floor(roll() * busy * days * share);
            return {
              vBranchName: `${name}服务站`,
              nQtyWechart: count(0.7),
              nQtyAPP: count(1.4),
              nQtyTel: count(1),
            };
          }),
      });
    },
  },
} satisfies Answers;
