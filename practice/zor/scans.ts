import { type Answers, done, refused } from '../server';
import {
  book,
  dealNames,
  offices,
  operatorOf,
  placeOf,
  receiptOf,
  type Scanned,
  unsignedAt,
  type Vehicle,
  vehicleOf,
  vehicles,
  vehicleWithCode,
  warehousesOf,
} from './story';

/** The questions for whoever receives a vehicle. "02": is he satisfied, and if not, why? "01": he writes a text. */
export const questions = [
  {
    vType: '02',
    vMust: 1,
    vName: '车辆外观是否完好',
    vChild: ['驾驶室划伤', '漆面磕碰', '车灯破损', '轮胎鼓包'].map((vName, at) => ({ vChildID: `A${at + 1}`, vName })),
  },
  {
    vType: '02',
    vMust: 1,
    vName: '随车工具与资料是否齐全',
    vChild: ['缺随车工具', '缺备用钥匙', '缺合格证'].map((vName, at) => ({ vChildID: `B${at + 1}`, vName })),
  },
  { vType: '02', vMust: 1, vName: '是否按约定时间送达', vChild: [] },
  { vType: '01', vMust: 0, vName: '对承运商的意见和建议' },
];
/** In which state of the receipt each signature is due. */
const signatureSteps: Record<string, number> = { TruSign: 2, ReceiverSign: 3, ReceivedeptSign: 4 };

/** A warehouse's or a dealer's log shows several deals at once. */
const severalDeals: Record<string, string[]> = { '-1': ['0', '1'], '-2': ['2', '3', '4'] };
const logRow = ({ vin, model }: Vehicle, { deal, by, at }: Scanned, nCount = 1) => ({
  vVin: vin,
  nCount,
  vProductName: model.name,
  vOprtTypeName: dealNames[deal],
  vOperator: by,
  dOprt: at,
});

export default {
  zor: {
    '/SysCommon/GetPersonRelWHInfo': ({ UserID, vKey = '' }) =>
      done({
        warehouse: warehousesOf(UserID)
          .filter(({ code, name }) => `${code}${name}`.includes(vKey))
          .map((place) => ({
            WHID: place.id,
            WHCODE: place.code,
            WHNAME: place.name,
            VPROPERTYWH: place.property!.name,
            VPROPERTYWHID: place.property!.id,
            NOSIGNCOUNT: unsignedAt(place).length,
          })),
      }),
    '/SysCommon/GetInstAndDealer': ({ nOrgID }) =>
      done(
        null,
        offices
          .filter(({ id }) => !nOrgID || id === nOrgID)
          .map((office) => ({
            norgid: office.id,
            vorgname: office.name,
            dealerlist: office.dealers.map(({ id, code, name }) => ({
              ndealerid: id,
              vdealercode: code,
              vdealername: name,
            })),
          })),
      ),
    '/SysCommon/GetVinByEndVin': ({ vEndVin }) => {
      const found = vehicles.find(({ vin }) => vin.endsWith(vEndVin));
      return found ? done({ VVin: found.vin }) : refused('未找到该车辆！');
    },
    '/ScancodeAndCheck/GetVinFromQRCode': ({ vQRCodeID }) => {
      const found = vehicleWithCode(vQRCodeID);
      return found ? done({ vVin: found.vin }) : refused('二维码无对应车辆信息，请重新核对！');
    },
    '/ScancodeAndCheck/DealVehicleAfterScan': (scan) => {
      const vehicle = vehicleOf(scan.vVin);
      const place = placeOf(scan.vStorageID || scan.vPointID);
      const operator = operatorOf(scan.nOperatorID);
      if (!vehicle) return refused('未找到该车辆，请核对VIN码！');
      if (!place || !operator) return refused('您没有该仓库或网点的扫码权限！');
      const refusal = book(vehicle, {
        deal: scan.vDealFlag,
        place,
        by: operator.name,
        fenced: scan.isCheckEFence !== '0',
        signed: scan.isCheckReceivedeptSign !== '0',
      });
      if (refusal) return refused(refusal);
      const { receipt, lng, lat } = vehicle;
      return done({
        // A vehicle that stands here is done, even if the manager signs its receipt later.
        nowStatus: vehicle.place === place ? 5 : receipt?.status,
        vWHjobno: receipt?.number,
        // This scan has checked the vehicle's fence, so the next booking need not check it again.
        vCarLng: String(lng),
        vCarLat: String(lat),
        isCheckEFence: '0',
      });
    },
    '/ScancodeAndCheck/GetReceiveDeptNoSignList': ({ vBranchID }) =>
      done(
        null,
        unsignedAt(placeOf(vBranchID)).map(({ vin, model, receipt }) => ({
          vWHjobno: receipt!.number,
          nowStatus: receipt!.status,
          vVin: vin,
          vProductName: model.name,
          dReceive: receipt!.begun.slice(0, 16),
        })),
      ),
    '/ScancodeAndCheck/GetEvaluateItem': () => done({ evaluateItemList: questions }),
    '/ScancodeAndCheck/SaveEvaluateResult': ({ vWHjobno, vList }) => {
      const receipt = receiptOf(vWHjobno);
      if (!receipt) return refused('未找到该收车单！');
      receipt.answers = vList;
      if (receipt.status === 1) receipt.status = 2;
      return done({ nowStatus: receipt.status });
    },
    '/ScancodeAndCheck/UploadEvaluateFile': ({ vWHjobno, vFileData, vClass }) => {
      const receipt = receiptOf(vWHjobno);
      const step = signatureSteps[vClass];
      if (!receipt || !step) return refused('未找到该收车单！');
      if (!/^data:image\/.+,.+/.test(vFileData)) return refused('签名图片无效，请重新签名！');
      if (step > receipt.status) return refused('请按顺序签名！');
      // The phone sends a signature again when the answer was lost. Then the receipt stays where it is.
      if (step === receipt.status) receipt.status = step + 1;
      return done({ nowStatus: receipt.status });
    },
    '/ScancodeAndCheck/GetOperteLog': ({ vVin, dBegin, dEnd, vQueryType, vStorageID, vDetailSign }) => {
      const wanted = severalDeals[vQueryType] ?? [vQueryType];
      const found = vehicles
        .filter(({ vin }) => vin.includes(vVin))
        .map((vehicle) => ({
          vehicle,
          scans: vehicle.scans
            .filter(({ deal, place }) => wanted.includes(deal) && place.id === vStorageID)
            .filter(({ at }) => (!dBegin || at.slice(0, 10) >= dBegin) && (!dEnd || at.slice(0, 10) <= dEnd))
            .reverse(),
        }))
        .filter(({ scans }) => scans.length);
      const rows = found.flatMap(({ vehicle, scans }) =>
        vDetailSign === '1' ? scans.map((scan) => logRow(vehicle, scan)) : [logRow(vehicle, scans[0]!, scans.length)],
      );
      return done(
        null,
        rows.sort((one, other) => other.dOprt.localeCompare(one.dOprt)),
      );
    },
  },
} satisfies Answers;
