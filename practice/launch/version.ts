import { people } from '../world';

/** The ids of users who have fetched the newest version since the practice services started. */
const upgraded = new Set<string>();

/** One account lags behind: its sign-in demands the upgrade, until the package has been fetched. */
export const newestVersion = (userid: string) => ({
  VVERSION: '1.1.0',
  VCHECKINGFLAG: people.some(({ id, lags }) => lags && id === userid) && !upgraded.has(userid) ? '0' : '1',
  VAPKURL: `/practice/package?user=${userid}`,
  INSTORE: '0',
});

export function upgradePackage(userid: string) {
  upgraded.add(userid);
  return { status: 200, type: 'application/vnd.android.package-archive', body: 'practice' };
}
