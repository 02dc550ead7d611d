import { type LoginInfo, loginKeys, readRecord, removeRecord, type UserInfo, writeRecord } from './settings';

/** The users that the modules' own services know, as the hidden initialisation screens stored them. */
interface FieldSalesUser {
  userinfo: UserInfo & Record<string, any>;
  bussinessinfo?: Organisation[];
  /** The branch sign-in leaves it empty. */
  dealerList?: Record<string, any>[] | '';
}
/** Where a field-sales user belongs. */
export interface Organisation {
  /** "A10" the maker, "B10" a dealer, "C10" a conversion warehouse, "B40" a carrier. */
  ORGTYPE: string;
  /** "0": the maker's headquarters; else one of its offices. */
  PARENTID: string;
  BUSSINESSID: string;
  BUSSINESSCODE: string;
  BUSSINESSNAME: string;
  /** A dealer's outlet. */
  BRANCHID: string;
  BRANCHCODE: string;
  BRANCHNAME: string;
  /** The names of an office, joined by commas. */
  ORGNAMES: string;
  /** A dealer's group. */
  VBLOCID: string;
  VBLOCCODE: string;
}
interface UsedCarUser {
  vdid: string;
  nuserid: string;
  [field: string]: any;
}
interface ServiceUser {
  userinfo: Record<string, any>;
}
export interface SupportUser {
  id: string;
  ncompany: string;
  vaccessToken: string;
  /** "ZUV": a dealer's; anybody else belongs to the maker. */
  vregistWay?: string;
  /** Head office, region, service station. */
  vorgtype?: '01' | '02' | '03';
  vmobile?: string;
  [field: string]: any;
}

export const GetZORUserInfo = () => readRecord<FieldSalesUser>('UserInfo_ZOR');
export const setZORUserInfo = (user: FieldSalesUser) => writeRecord('UserInfo_ZOR', user);
export const clearZORUserInfo = () => removeRecord('UserInfo_ZOR');

export const GetUsedCarUserInfo = () => readRecord<UsedCarUser>('UserInfo_UsedCar');
export const setUsedCarUserInfo = (user: UsedCarUser) => writeRecord('UserInfo_UsedCar', user);
export const clearUsedCarUserInfo = () => removeRecord('UserInfo_UsedCar');
/** Who asks, as the addresses of the used-car services say it. */
export function usedCarKeys(login: LoginInfo | null) {
  const user = GetUsedCarUserInfo();
  return { ...loginKeys(login), ...(user && { vdid: user.vdid, vbid: user.vdid, vuserid: user.nuserid }) };
}

export const GetREZUUserInfo = () => readRecord<ServiceUser>('UserInfo_REZU');
export const setREZUUserInfo = (user: ServiceUser) => writeRecord('UserInfo_REZU', user);

export const GetZOZODUserInfo = () => readRecord<SupportUser>('UserInfo_ZOZOD');
export const setZOZODUserInfo = (user: SupportUser) => writeRecord('UserInfo_ZOZOD', user);
export const clearZOZODUserInfo = () => removeRecord('UserInfo_ZOZOD');

export const GetEPCUserInfo = () => readRecord<Record<string, any>>('UserInfo_EPC');
export const setEPCUserInfo = (user: Record<string, any>) => writeRecord('UserInfo_EPC', user);

/** What the after-sales service lets its user do; items name the transaction codes that begin so. */
export const serviceRights = () => readRecord<{ vTransCode: string }[]>('REZU.UserTransAuth') ?? [];
