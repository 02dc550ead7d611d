import type { Done, Rows, Told } from '../../common/services';
import type { Requested } from '../services';
import type { NavType } from './application';

/** What a dealer wants built. */
interface StoredApplication extends Requested {
  /** @unconfirmed How many vehicles. */
  NNUM: number;
  /** @unconfirmed What they cost, in yuan. */
  NAMT: number;
  /** The day by which the dealer needs the vehicles. */
  DNEED: string;
  /** @unconfirmed Why it was sent back the last time. */
  VBHYY: string;
}
export type Application = Told<StoredApplication>;

/** An item of a configuration: as the dealer wants it, as it is by default, and as a vehicle in stock has it. */
interface ConfigItem {
  /** @unconfirmed Which item it is. The other names of this record are unconfirmed, too. */
  VITEMNAME: string;
  VAPPLYCONFIG: string;
  VSTANDARDCONFIG: string;
  VSTOCKCONFIG: string;
  NPRICEDIFF: number;
}
export type ConfigRow = Told<ConfigItem>;

declare module '../../common/services' {
  interface Services {
    '/ZRXService/getSalb017DataList': (search: {
      vflag: 0 | 1;
      vtab: NavType;
      vdatebegin: string;
      vdateend: string;
      norgid: string;
      ncompanyid?: string;
    }) => Rows<StoredApplication>;
    '/ZRXService/getSalb017Data': (application: { nsalb017id: string; ncompanyid?: string }) => Rows<StoredApplication>;
    '/ZRXService/auditSalb017': (step: {
      nsalb017id: string;
      vflag: 0 | 1;
      /** "0": forward; "1": back. */
      vfx: '0' | '1';
      /** Why it goes back. */
      vbhyy: string;
      noperator?: string;
    }) => Done;
    '/ZRXService/getProductCompare': (application: {
      nsalb017id: string;
      norgid: string;
      ncompanyid?: string;
    }) => Rows<ConfigItem>;
  }
}
