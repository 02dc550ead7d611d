import type { Data, Rows, Told } from '../common/services';

/** A conversion warehouse that somebody keeps. */
interface StoredWarehouse {
  WHID: string;
  WHCODE: string;
  WHNAME: string;
  /** The property warehouse that it belongs to. */
  VPROPERTYWH: string;
  VPROPERTYWHID: string;
  /** Its receipt jobs that still lack a signature. */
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
    '/SysCommon/GetPersonRelWHInfo': (keeper: {
      UserID: string;
      vKey?: string;
    }) => Data<{ warehouse: StoredWarehouse[] }>;
    /** One office's dealers may come by themselves. */
    '/SysCommon/GetInstAndDealer': (office: {
      nOrgID?: string;
    }) => Rows<StoredOffice> & { dealerlist?: StoredDealer[] };
    '/SysCommon/GetVinByEndVin': (vehicle: { vEndVin: string }) => Data<{ VVin: string }>;
  }
}
