import type { Done, Rows } from '../../common/services';

export interface Centre {
  VLNG: string;
  VLAT: string;
  /** "1": the centre may be entered again. */
  VCHANGECODE: string;
}

declare module '../../common/services' {
  interface Services {
    /** No rows as long as no centre has been entered. */
    '/SysCommon/getCenterPoint': (place: { vId: string }) => Rows<Centre>;
    '/SysCommon/insertCenterPoint': (centre: {
      vUserName: string;
      vId: string;
      vCode: string;
      vName: string;
      vLng: number;
      vLat: number;
      vSign: '0' | '1';
      vProvinceName: string;
      vCityName: string;
    }) => Done;
  }
}
