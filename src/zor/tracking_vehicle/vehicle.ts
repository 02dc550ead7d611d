import { call } from '../../common/requests';
import { tellUser } from '../../common/ui/message_box';

const notFound = () => void tellUser('没有获取到VIN对应的车辆，请核对您输入的VIN码！');

/** The whole VIN that ends so; nothing when there is none, which has been shown. */
export async function findVin(vEndVin: string): Promise<string | undefined> {
  const answer = await call('/SysCommon/GetVinByEndVin', { vEndVin });
  if (answer.ok && !answer.reply.data?.VVin) notFound();
  return answer.ok ? answer.reply.data?.VVin : undefined;
}

/** How far a vehicle has come, and what went wrong with it. */
export interface Vehicle {
  VVIN?: string;
  currLng?: string | number;
  currLat?: string | number;
  vShipmentInfo?: {
    vBillNo?: string;
    vCarrier?: string;
    /** Days on the way to the warehouse, and to the dealer. */
    dInvTransport?: string | number;
    dDealerTransport?: string | number;
    dArrive?: string;
    vInvName?: string;
  };
  vExpInfo?: { vExpMessage: string }[];
}
/** What is known of a vehicle, as far as the user may know it. */
export async function GetVehicleInfo(vVin: string, scope: object): Promise<Vehicle | undefined> {
  const answer = await call('/TrackingVehicle/GetVehicleInfo', { vBillType: '02', vVin, ...scope });
  if (answer.ok && !answer.reply.data?.VVIN) notFound();
  return answer.ok ? (answer.reply.data ?? {}) : undefined;
}
