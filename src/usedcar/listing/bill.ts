import type { Check } from '../../common/checks';
import { getDateFormatYYYY_MM_DD, jsonDate, parseDate } from '../../common/dates';
import { isMobile } from '../../common/text';
import { whole } from '../saving';

/** The offer of an appraised truck, in the service's fields and in their order. Its vehicle is told by names, not by codes. */
export const newListing = {
  Pkey: '',
  UpdateOn: '',
  VReleaseDocNO: '',
  VVin: '',
  VAsseBillno: '',
  VEngineNO: '',
  VLicenseTag: '',
  OVBrandCode: '',
  OVSeriesCode: '',
  OCtypeCode: '',
  ODriveCode: '',
  OCarTypeCode: '',
  OSoupCode: '',
  LetNorm: '',
  Mileage: '',
  BSXSeriesCode: '',
  VFuelClass: '',
  NTranNum: '',
  InfoSource: 'APP',
  CertificateNO: '',
  CAuth: '',
  DFirstReg: '',
  DStroRiskEnded: '',
  DAnnualInsEnd: '',
  /** Ten thousand yuan. */
  SalPrice: '',
  Days: '',
  LSCLinkManName: '',
  LSVTel: '',
  /** "Y" or "N": it can be transferred, and which papers are there. */
  CanTransName: 'N',
  RegCert: 'N',
  DrvingLicense: 'N',
  TradingAddr: '',
  VehicleIntro: '',
  VColorCode: '',
  Transmission: '',
};
export type Listing = typeof newListing;
type Field = keyof Listing;
export const switches = ['CanTransName', 'RegCert', 'DrvingLicense'] as const;

/** Fills fields from a record that has them in capitals, or under another name. */
const read = (record: object, fields: readonly Field[], names: Partial<Record<Field, string>>) =>
  Object.fromEntries(
    fields.map((field) => [
      field,
      String((record as Record<string, unknown>)[names[field] ?? field.toUpperCase()] ?? ''),
    ]),
  ) as Partial<Listing>;

export const readListing = (stored: Record<string, unknown>): Partial<Listing> => ({
  ...read(stored, Object.keys(newListing) as Field[], { VColorCode: 'VCOLOR' }),
  ...Object.fromEntries(switches.map((field) => [field, stored[field.toUpperCase()] === 'Y' ? 'Y' : 'N'])),
  InfoSource: 'APP',
});

/** An appraised truck in the fields of the appraisals, as the picker hands it over. */
export type PickedTruck = Record<string, string>;
const pickedKeys =
  'VVIN VASSEBILLNO VENGINENO VLICENSETAG OBRANDNAME OSERIESNAME OCTYPENAME ODRIVENAME OCARTYPENAME OSOUPCODE NCHARAMILE LETNORM BSXSERIESCODE VFUELCLASS NTRANNUM CAUTHNO CAUTH DFIRSTREG DSTRORISKENDED VBUYCHANNEL VCOLORCODE TRANSMISSION'.split(
    ' ',
  );
export const pickedTruck = (row: Record<string, unknown>): PickedTruck => ({
  ...Object.fromEntries(pickedKeys.map((key) => [key, String(row[key] ?? '')])),
  DANNUALINSEND: String(row.DCOMMINSU ?? ''),
  INFOSOURCE: '',
  CERTIFICATENO: '',
});
const vehicleFields =
  'VVin VAsseBillno VEngineNO VLicenseTag OVBrandCode OVSeriesCode OCtypeCode ODriveCode OCarTypeCode OSoupCode LetNorm Mileage BSXSeriesCode NTranNum CertificateNO CAuth DFirstReg DStroRiskEnded DAnnualInsEnd VColorCode Transmission'.split(
    ' ',
  ) as Field[];
/** The truck's side of the bill; its fuel comes by a code, which has to be named. */
export const readPicked = (truck: PickedTruck): Partial<Listing> => ({
  ...read(truck, vehicleFields, {
    OVBrandCode: 'OBRANDNAME',
    OVSeriesCode: 'OSERIESNAME',
    OCtypeCode: 'OCTYPENAME',
    ODriveCode: 'ODRIVENAME',
    OCarTypeCode: 'OCARTYPENAME',
    Mileage: 'NCHARAMILE',
  }),
  VFuelClass: '',
});

export const checkInfo = (bill: Listing): Check[] => [
  [!bill.SalPrice, '销售价格不能为空', '销售价格'],
  [!bill.Days, '有效天数不能为空', '有效天数'],
  [!bill.LSCLinkManName, '联系人不能为空', '联系人'],
  [!bill.LSVTel, '联系人电话不能为空', '联系人电话'],
  [!isMobile(bill.LSVTel), '请输入正确的电话号码', '联系人电话'],
  [!bill.TradingAddr, '交易地址不能为空', '交易地址'],
  [!bill.VehicleIntro, '车辆简介不能为空', '车辆简介'],
];

export const listingData = (bill: Listing): Listing => ({
  ...bill,
  SalPrice: whole(bill.SalPrice),
  Days: whole(bill.Days),
});

/** A service's time as a day. */
export function ChangeDateFormat(text: string): string {
  const date = jsonDate(text) ?? parseDate(text);
  return date ? getDateFormatYYYY_MM_DD(date) : text;
}
