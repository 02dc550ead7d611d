import type { Done, Rows } from '../../common/services';

declare module '../../common/services' {
  interface Services {
    /** None as long as no centre was entered. "1": it may be entered again. */
    '/SysCommon/getCenterPoint': (place: { vId: string }) => Rows<{ VLNG: string; VLAT: string; VCHANGECODE: string }>;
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
