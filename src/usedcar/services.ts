import type { Data, Rows } from '../common/services';

/** What kind of truck it is: each choice's code and name. */
export interface StoredKind {
  OVBRANDCODE: string;
  OBRANDNAME: string;
  OCAGECODE: string;
  OCAGENAME: string;
  OSERIESCODE: string;
  OSERIESNAME: string;
  OCTYPECODE: string;
  OCTYPENAME: string;
  ODRIVECODE: string;
  ODRIVENAME: string;
  OCARTYPECODE: string;
  OCARTYPENAME: string;
}

declare module '../common/services' {
  interface Services {
    '/SysCommon/GetUsedCarUserInfo': (user: {
      username: string;
    }) => Data<{ userinfo: { vdid: string; nuserid: string; username: string } }>;

    // What a truck's kind is chosen from, each by what was chosen before.
    '/EstimateUserinfo/GetManufacturer': () => Rows<{ OBRANDCODE: string; OBRANDNAME: string; COEFFICIENT: string }>;
    '/EstimateUserinfo/GetCaType': (brand: { OBrandCode: string }) => Rows<{ OCAGECODE: string; OCAGENAME: string }>;
    '/EstimateUserinfo/GetStrain': () => Rows<{ OSERIESCODE: string; OSERIESNAME: string; COUNTFLAG: string }>;
    '/EstimateUserinfo/GetStrCarType': (series: {
      OVSeriesCode: string;
    }) => Rows<{ OCTYPECODE: string; OCTYPENAME: string }>;
    '/EstimateUserinfo/GetDriverType': () => Rows<{ ODRIVECODE: string; ODRIVENAME: string }>;
    '/EstimateUserinfo/GetCarTypeName': (chosen: {
      manufacturer: string;
      cabType: string;
      strain: string;
      strainCarType: string;
      driver: string;
    }) => Rows<{ OCARTYPECODE: string; OCARTYPENAME: string }>;
  }
}
