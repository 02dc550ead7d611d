import { metresBetween } from '../../src/common/coordinates';
import { BillState, type ServiceType } from '../../src/crm/repairbill/bill';
import type { Answers } from '../server';
import { isoDay, moment } from '../world';
import { answered, denied, on } from './bills';
import { reviewNames } from './papers';
import { before, billOf, bills, firstService, newBill, stateNames, typeNames, type Vehicle, vehicles } from './story';

const truck = ({ id, vin, engine, model, bought, licence }: Vehicle) => ({
  nID: id,
  vVIN: vin,
  vEngine: engine,
  vVehicleType: model.name,
  vLicence: licence,
  dBuyTime: isoDay(bought),
  dMaintainTime: firstService(bought),
});

const underWay = [
  BillState.appraised,
  BillState.rescueDeparted,
  BillState.rescueArrived,
  BillState.photographed,
] as const;
/** Repairs that were applied for in a customer's name. */
const applications = vehicles.slice(20, 29).map((vehicle, at) => ({
  vBillNo: `SQ2026${110021 + at * 13}`,
  vServiceType: at % 3 === 1 ? 2 : 1,
  vCustName: vehicle.owner.name,
  vCustTel: vehicle.owner.phone,
  vLicence: vehicle.licence,
  vStatusName: stateNames[underWay[at % underWay.length]!],
  vAddress: at % 2 ? '济南市历城区工业北路 301 号院内' : '京沪高速济南段 K412+300 应急车道，靠近服务区入口',
  dCreateTime: moment(before((at + 1) * 17)),
}));

export default {
  crm: {
    '/BillTest/QueryTruckInfo': ({ vQueryType, vQueryValue }) => {
      const wanted = vQueryValue.toUpperCase();
      // "02" asks for the engine's number, anything else for the VIN, whose last eight characters are enough.
      const found = vehicles.find(({ vin, engine }) =>
        vQueryType === '02' ? engine === wanted : wanted.length >= 8 && vin.endsWith(wanted),
      );
      return found ? answered({ vData: truck(found) }) : denied('没有找到该车辆！');
    },
    '/BillTest/RepairBillScanResultChange': ({ vScanResult }) => {
      const found = vehicles.find(({ code }) => code === vScanResult);
      return found ? answered({ vData: { vVIN: found.vin } }) : denied('没有找到该车辆！');
    },
    /** The phone adds a question to the text. */
    '/BillTest/RepairBillCommitVINResult': ({ vBillNo, vVIN }) =>
      billOf(vBillNo)?.vehicle.vin === vVIN
        ? answered({ vData: { isSuccess: '0', vErrorMsg: '' } })
        : answered({ vData: { isSuccess: '1', vErrorMsg: '扫描车辆与工单车辆不一致，' } }),

    '/BillTest/RepairBillQueryDetailMap': on(({ number, state, sender, address, course, group, track, place }) => {
      const technician = group?.technicians[0];
      return answered({
        vData: {
          vBillNo: number,
          vStatusName: stateNames[state],
          vCustName: sender.name,
          vCustTel: sender.phone,
          vAddress: address,
          dCreateTime: moment(course[0]!.at),
          vRepairName: technician?.name ?? '',
          vRepairTel: technician?.phone ?? '',
          nRepairDistance: track[0] ? (metresBetween(track[0], place) / 1000).toFixed(1) : 0,
        },
        vDataList: track.map(({ lng, lat }) => ({ vLon: String(lng), vLat: String(lat) })),
      });
    }),

    '/BillTest/GetDictionaryByCode': ({ vDict }) => {
      const names = { ARRIVETYPE: typeNames, WTSSTATUS: reviewNames }[vDict];
      return names
        ? answered({
            vDataList: Object.entries(names).map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME })),
          })
        : denied(`没有字典 ${vDict}`);
    },
    '/BillTest/ApplyBillQuery': ({ vServiceType }) =>
      answered({
        vDataList: applications
          .filter((one) => one.vServiceType === vServiceType)
          .map((one) => {
            // A saved application has become a bill: its state is the bill's.
            const bill = billOf(one.vBillNo);
            return bill ? { ...one, vStatusName: stateNames[bill.state] } : one;
          }),
      }),
    '/BillTest/ApplyBillSave': ({ nID, vServiceType, vCustName, vCustTel, vDesc, vLevel, vAddress }) => {
      const vehicle = vehicles.find(({ id }) => id === nID);
      if (!vehicle) return denied('没有找到该车辆！');
      // The application becomes a bill, which the station finds among its tasks.
      const bill = newBill(String(vServiceType) as ServiceType, BillState.reported, {
        vehicle,
        sender: { name: vCustName, phone: vCustTel },
        call: vDesc,
        urgent: vLevel === '2',
        address: vAddress,
        course: [{ state: BillState.reported, at: new Date() }],
      });
      bills.push(bill);
      applications.unshift({
        vBillNo: bill.number,
        vServiceType: Number(vServiceType),
        vCustName,
        vCustTel,
        vAddress,
        vLicence: vehicle.licence,
        vStatusName: stateNames[BillState.reported],
        dCreateTime: moment(new Date()),
      });
      return answered();
    },
  },
} satisfies Answers;
