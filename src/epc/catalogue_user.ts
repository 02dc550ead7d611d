import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { ask, moduleUser } from '../common/launch/module_init';
import { setEPCUserInfo } from '../common/module_users';
import type { Reply } from '../common/requests';

interface SignedAccount {
  personid: string;
  sysname: string;
  username: string;
  vsign: string;
}
interface Says<T> {
  status: string;
  msg: string;
  data?: T;
}
declare module '../common/services' {
  interface Services {
    '/epc/user/loginFromEpcD': (account: SignedAccount) => Says<{ token: string }>;
    '/login': (account: SignedAccount) => Says<{ token: string; userInfo: { id: string; ncompanyid: string } }>;
  }
}

interface CatalogueSignIn {
  path: '/epc/user/loginFromEpcD' | '/login';
  secret: string;
  sysname: string;
  account: () => { personid: string; username: string };
  /** The date with its hour, as this edition's service signs it. */
  hour: (now: Date) => string;
  read: (reply: Reply) => Record<string, unknown> | null;
  refusal?: string;
}

/** Signs in to the catalogue, the way of one edition. */
export const catalogueUser = ({ path, secret, sysname, account, hour, read, refusal }: CatalogueSignIn) =>
  moduleUser({
    report: 'getEPCUserCallBack',
    keeps: true,
    refusal,
    signIn() {
      const { personid, username } = account();
      const signed = [secret, sysname, username, personid, hour(new Date())].join('_');
      return ask(path, { personid, sysname, username, vsign: bytesToHex(md5(utf8ToBytes(signed))) });
    },
    read,
    store: setEPCUserInfo,
  });
