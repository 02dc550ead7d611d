import { clearLocalCacheDict } from '../dictionary';
import { phone } from '../phone';
import { call } from '../requests';
import { demandUpgrade, upgradeDue, type VersionRecord } from './version_check';

interface OlderRecord extends Omit<VersionRecord, 'INSTORE'> {
  /** "Y": the address is a store's page. */
  VInstore: string;
}

/** The version check of services that don't know the launchers' one. What follows runs unless an upgrade is due. */
export const appUpgrade = {
  checkVersionAuto: async (platform: string, next?: () => void) =>
    appUpgrade.checkVersion(platform, await phone.app.version(), next),

  async checkVersion(vPlatform: string, installed: string, next?: () => void): Promise<void> {
    const asked = { vDeviceType: phone.device.platform, vPlatform };
    const reply = { field: 'vStatus' };
    const answer = await call<{ data: OlderRecord }>('/SysCommon/GetVersion', asked, { reply, failure: 'toast' });
    if (!answer.ok) return;
    const { VInstore, VCHECKINGFLAG, ...record } = answer.reply.data;
    const newest = { ...record, INSTORE: VInstore, VCHECKINGFLAG: VCHECKINGFLAG === 'Y' ? '1' : '' };
    if (upgradeDue(newest, installed)) return demandUpgrade(newest, installed, { mayLeave: true });
    clearLocalCacheDict();
    next?.();
  },
};
