import { call } from '../../common/requests';
import { tellUser } from '../../common/ui/message_box';
import { GetVinByEndVin } from '../reference';
import type { VehicleCourse, VehicleScope } from './services';

const notFound = () => void tellUser('没有获取到VIN对应的车辆，请核对您输入的VIN码！');

/** The whole VIN for its last digits; undefined after a failure. If there is none, it is "", and the user is told. */
export async function findVin(vEndVin: string): Promise<string | undefined> {
  const vin = await GetVinByEndVin(vEndVin);
  if (vin === '') notFound();
  return vin;
}

/** What is known of a vehicle, as far as the user may know it. */
export async function GetVehicleInfo(vVin: string, scope: VehicleScope): Promise<VehicleCourse | undefined> {
  const answer = await call('/TrackingVehicle/GetVehicleInfo', { vBillType: '02', vVin, ...scope });
  if (!answer.ok) return undefined;
  const course = answer.reply.data ?? {};
  if (!course.VVIN) notFound();
  return course;
}
