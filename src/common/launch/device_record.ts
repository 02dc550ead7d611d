import { phone } from '../phone';
import { type DeviceRecord, getDeviceInfo, settings, writeRecord } from '../settings';

/** Reads the phone and stores what the services want to know of it. */
export async function storeDeviceInfo(): Promise<void> {
  const { platform } = phone.device;
  const none = { uuid: '', imsi: '', model: '', vendor: '', language: '', version: '', name: '' };
  const info = await phone.device.info().catch(() => none);
  const record: DeviceRecord = { ...info, imei: info.uuid };
  writeRecord(settings.DeviceInfoKey, record);
  if (Number.parseFloat(info.version) < (platform === 'IOS' ? 10 : 5))
    phone.dialogs.toast('为更好的用户体验，请使用安卓 5.0以上或IOS 10.0以上手机系统');
}

const order = ['vendor', 'model', 'name', 'version', 'uuid', 'imei', 'imsi', 'language'] as const;
/** The phone in one text, as the sign-in sends it; empty before it has been stored. */
export function deviceText(): string {
  const device = getDeviceInfo();
  return device ? order.map((field) => device[field]).join('_') : '';
}
