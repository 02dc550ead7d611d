import { createHash } from 'node:crypto';
import { build } from '../../src/common/build_settings';
import { dFormat, getDateFormatYYYYMMDD } from '../../src/common/dates';
import type { Sent } from '../../src/common/services';
import type { Answers } from '../server';

/** Signs in whoever sends the right `vsign`: its hash takes the catalogue's secret and the current hour. */
function signedIn<T>(secret: string, { personid, sysname, username, vsign }: Sent<'/login'>, data: T) {
  const now = new Date();
  const sign = (hour: unknown) =>
    createHash('md5')
      .update([secret, sysname, username, personid, `${getDateFormatYYYYMMDD(now)}${hour}`].join('_'))
      .digest('hex');
  // One edition writes the hour with a zero in front.
  const right = [now.getHours(), dFormat(now.getHours())].some((hour) => sign(hour) === vsign);
  return right ? { status: 'S', msg: '', data } : { status: 'E', msg: '签名错误' };
}

export default {
  epc: {
    '/epc/user/loginFromEpcD': (given) => signedIn(build.secrets.epcDealer, given, { token: 'practice-catalogue' }),
    '/login': (given) =>
      signedIn(build.secrets.epcMaker, given, {
        token: 'practice-catalogue',
        // The catalogue knows its users by other ids.
        userInfo: { id: `6${given.personid}`, ncompanyid: '1' },
      }),
  },
} satisfies Answers;
