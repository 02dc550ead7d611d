import type { Organisation } from '../common/module_users';
import type { Data, Rows, Told } from '../common/services';

/** A conversion warehouse that somebody keeps. */
interface StoredWarehouse {
  WHID: string;
  WHCODE: string;
  WHNAME: string;
  /** The property warehouse that it belongs to. */
  VPROPERTYWH: string;
  VPROPERTYWHID: string;
  /** How many receipts of the warehouse still lack a signature. */
  NOSIGNCOUNT: number;
}
export type Warehouse = Told<StoredWarehouse>;

interface StoredDealer {
  ndealerid: string;
  vdealercode: string;
  vdealername: string;
}
interface StoredOffice {
  norgid: string;
  vorgname: string;
  dealerlist: StoredDealer[];
}
export type Office = Told<StoredOffice>;

declare module '../common/services' {
  interface Services {
    /** The user's record in field sales, his organisations, and for an office its dealers. */
    '/SysCommon/GetZorUserInfo': (login: { username: string }) => Data<{
      userinfo: { userid: string; companyid: string; loginusername: string; usercode: string; username: string };
      bussinessinfo: Organisation[];
    }> &
      Rows<{ nDealerID: string }>;
    /** The numbers of open tasks for the badges of the module's menu. */
    '/SysCommon/GetMenuTipByTransCode': (menu: {
      V_OPERATORID: string;
      V_COMPANYID: string;
      vTransCode: string;
    }) => Rows<{ vTransCode: string; nNum: number }>;

    '/SysCommon/GetPersonRelWHInfo': (keeper: {
      UserID: string;
      vKey?: string;
    }) => Data<{ warehouse: StoredWarehouse[] }>;
    /** For a single office, the service may send only `dealerlist`. */
    '/SysCommon/GetInstAndDealer': (office: {
      nOrgID?: string;
    }) => Rows<StoredOffice> & { dealerlist?: StoredDealer[] };
    '/SysCommon/GetVinByEndVin': (vehicle: { vEndVin: string }) => Data<{ VVin: string }>;
  }
}
