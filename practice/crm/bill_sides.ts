/*
 * Answers requests about a bill's vehicle, customer, course, evaluation and campaigns, and lists
 * the repair groups with their load. The handlers go through `on` from bills.ts, which looks the
 * bill up first, so the helpers here can count on a bill that exists. Most requests only read; a
 * reason for a missing licence photo and the decisions on campaigns are written to the bill
 * itself. recordOf in bills.ts reads those same fields, so they change what the detail screen asks
 * for next.
 */
import { dayText } from '../../src/common/dates';
import { BillState, ServiceType } from '../../src/crm/repairbill/bill';
import type { Answers } from '../server';
import { dealers, isoDay } from '../world';
import { answered, denied, on, reachedAt, rowOf } from './bills';
import { type Bill, bills, firstService, groups, type RepairGroup, stateNames, station, wayOf } from './story';

/** What a bill's tabs and the screens beside them ask for. */

/** From the appraisal to the completion, a repair group is busy with a bill. */
const busyStates: BillState[] = [
  BillState.appraised,
  BillState.rescueDeparted,
  BillState.rescueArrived,
  BillState.repairing,
  BillState.photographed,
];
/** How many bills a group has to do, and how many of them away from the station. */
const load = ({ id }: RepairGroup) => {
  // Groups are compared by id. A bill that is not yet appraised, or is complete or stopped, does
  // not count, even if it has a group.
  const own = bills.filter(({ group, state }) => group?.id === id && busyStates.includes(state));
  // Rescues are part of the total too: two station bills and one rescue give "站外1个 共3".
  return `站外${own.filter(({ type }) => type === ServiceType.rescue).length}个 共${own.length}`;
};

/**
 * The mileage follows from the age: days since the purchase, rounded, times 310, so 100 days give
 * "31000 km". Certificate, invoice and gearbox numbers are cut from the VIN and engine number, so
 * they stay the same from one request to the next.
 */
const vehicleOf = ({ vehicle }: Bill) => ({
  vVIN: vehicle.vin,
  vEngine: vehicle.engine,
  vVehicleType: vehicle.model.name,
  dProductTime: dayText(-40, vehicle.bought),
  vCarType: vehicle.model.kind,
  vProduct: vehicle.model.code,
  dBuyTime: isoDay(vehicle.bought),
  vLicence: vehicle.licence,
  nMile: `${Math.round((Date.now() - vehicle.bought.getTime()) / 86400000) * 310} km`,
  vMaintainAddress: station.name,
  vBrand: vehicle.model.series,
  vCertificateNo: `WCK${vehicle.vin.slice(-8)}`,
  vInvoiceNo: `0${vehicle.vin.slice(-7)}`,
  vGearbox: `BS12${vehicle.engine.slice(-5)}`,
  dMaintainTime: firstService(vehicle.bought),
  vDlrName: dealers[0]!.name,
  vRearAxleType: '13T 单级减速桥',
  vRearAxleRatio: '3.7',
  vClass: '重型',
  vGearboxType: '12 挡手动',
  vEngineType: `${vehicle.model.power} 马力柴油机`,
  vCustLevel: vehicle.keyAccount ? '战略客户' : '',
});
/**
 * The two phones can differ: vCustTel belongs to the bill's sender, vCustPhone to the vehicle's
 * owner. An owner with an empty firm appears under the personal name.
 */
const customerOf = ({ vehicle: { owner }, sender }: Bill) => ({
  vCustName: owner.firm || owner.name,
  vCustStatus: '正常',
  vCustTel: sender.phone,
  vCustPhone: owner.phone,
  vProvie: owner.province,
  vCity: owner.city,
  vCounty: '历城区',
  vTownship: '',
  vVillage: '',
  vPostcode: '250100',
  vCustAddress: `${owner.province}${owner.city}历城区工业北路 301 号`,
});

const courseOf = (bill: Bill) => {
  const way = wayOf(bill);
  // A bill that was stopped or deleted goes no further.
  const steps = way.includes(bill.state) ? way : bill.course.map(({ state }) => state);
  // Steps still ahead get an empty dTime, because reachedAt finds no entry for them in the course.
  return steps.map((vStatus) => ({ vStatus, vStatusName: stateNames[vStatus], dTime: reachedAt(bill, vStatus) }));
};

const satisfaction = [
  { vSubCode: '5', vSubName: '满意' },
  { vSubCode: '3', vSubName: '一般' },
  { vSubCode: '1', vSubName: '不满意' },
];
export const serviceActions = [
  { vName: '战略客户免费检查', vPrice: '680', vRemark: '每辆车每年一次，限本站使用' },
  { vName: '春季空调保养', vPrice: '', vRemark: '' },
];
/**
 * The position becomes the code, "00" to "03", so a new reason belongs at the end. As text, even
 * "00" passes the check for a missing reason below.
 */
const reasons = ['其他原因', '配件未到', '客户不同意', '客户时间不足'];

export default {
  crm: {
    '/BillTest/RepairBillQueryDetailProduct': on((bill) => answered({ vData: vehicleOf(bill) })),
    '/BillTest/RepairBillQueryDetailCust': on((bill) => answered({ vData: customerOf(bill) })),
    '/BillTest/RepairBillQueryDetailStatus': on((bill) =>
      answered({
        vData: {
          ...rowOf(bill),
          vRepairName: bill.group?.technicians[0]?.name ?? '',
          vRepairTel: bill.group?.technicians[0]?.phone ?? '',
        },
        vDataList: courseOf(bill),
      }),
    ),
    '/BillTest/UserBillEvaluateItem': on((bill) =>
      answered(
        bill.type === ServiceType.station
          ? {
              vDataList: [
                { vEvaluateCode: '01', vEvaluateName: '满意度', vValueCode: '5', vValueName: '满意' },
                { vEvaluateCode: '02', vEvaluateName: '意见和建议', vValueName: '维修很快，希望增加休息区。' },
              ],
              vDataList2: [{ vDictCode: '01', vValueList: satisfaction }],
            }
          : { vDataList: [] },
      ),
    ),
    '/BillTest/QueryServiceActions': on(({ vehicle }) =>
      answered({ vDataList: vehicle.keyAccount ? serviceActions : [] }),
    ),

    '/BillTest/QueryRepairGroupList': on(() =>
      answered({
        vDataList: groups.map((group) => ({
          nId: group.id,
          vName: group.name,
          vTel: group.phone,
          nNum: load(group),
        })),
      }),
    ),
    '/BillTest/NoUploadXSZReason': on((bill, { vReason }) => {
      // Once this is filled, recordOf no longer sets vNeedLicensePic, even without a licence
      // photo.
      bill.licenceReason = vReason;
      return answered();
    }),

    '/BillTest/RepairBillServiceUpgradeInfo': on(({ campaigns }, { vType }) => {
      // Type 2 is for cancelling, so it lists what was accepted; any other type lists what is
      // still open.
      const state = String(vType) === '2' ? 'accepted' : 'open';
      return answered({
        vData: { vNotice: '请在维修时一并完成以下活动。<br/><b>操作前请阅读指导文件。</b>' },
        vDataList: campaigns
          .filter((campaign) => campaign.state === state)
          .map(({ id, name }) => ({ id, name, vFileId: `55${id.slice(1)}`, vFileName: `${name}.pdf` })),
        vDataList2: reasons.map((VSELECTNAME, at) => ({ VSELECTCODE: `0${at}`, VSELECTNAME })),
      });
    }),
    '/BillTest/RepairBillCommitServiceUpgrade': on(({ campaigns }, { vType, dataList }) => {
      const cancelling = String(vType) === '2';
      for (const { id, check, vSelectCode } of dataList) {
        const campaign = campaigns.find((one) => one.id === id);
        // An unchecked entry means "leave it" when cancelling, but "refused" otherwise. Ids that
        // the bill does not have are passed over.
        if (!campaign || (cancelling && !check)) continue;
        const state = cancelling ? 'cancelled' : check ? 'accepted' : 'refused';
        // A station that refuses or cancels a campaign has to give a reason.
        if (state !== 'accepted' && !vSelectCode) return denied(`请填写${campaign.name}的原因！`);
        // Set only after the reason check, so a campaign that lacks its reason keeps its state.
        campaign.state = state;
      }
      return answered();
    }),
  },
} satisfies Answers;
