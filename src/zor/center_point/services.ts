import type { Done, Rows } from '../../common/services';

export interface Centre {
  VLNG: string;
  VLAT: string;
  /** "1": it may be entered again. */
  VCHANGECODE: string;
}

declare module '../../common/services' {
  interface Services {
    /** None as long as no centre was entered. */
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
