import type { Check } from '../../common/checks';
import { isMobile } from '../../common/text';
import type { OfferableRow, ToldListing } from './services';

/**
 * The offer of an appraised truck, in the service's fields and in their order. Its vehicle is told by names, not by
 * codes.
 */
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
  /** What is saved here comes from the app, whatever the offer said before. */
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
export type Switch = 'CanTransName' | 'RegCert' | 'DrvingLicense';

/** Only a capital "Y" says yes. */
const switchOf = (told?: string) => (told === 'Y' ? 'Y' : 'N');
/** The service's record. */
export const readListing = (told: ToldListing): Listing => ({
  Pkey: told.PKEY ?? '',
  UpdateOn: told.UPDATEON ?? '',
  VReleaseDocNO: told.VRELEASEDOCNO ?? '',
  VVin: told.VVIN ?? '',
  VAsseBillno: told.VASSEBILLNO ?? '',
  VEngineNO: told.VENGINENO ?? '',
  VLicenseTag: told.VLICENSETAG ?? '',
  OVBrandCode: told.OVBRANDCODE ?? '',
  OVSeriesCode: told.OVSERIESCODE ?? '',
  OCtypeCode: told.OCTYPECODE ?? '',
  ODriveCode: told.ODRIVECODE ?? '',
  OCarTypeCode: told.OCARTYPECODE ?? '',
  OSoupCode: told.OSOUPCODE ?? '',
  LetNorm: told.LETNORM ?? '',
  Mileage: told.MILEAGE ?? '',
  BSXSeriesCode: told.BSXSERIESCODE ?? '',
  VFuelClass: told.VFUELCLASS ?? '',
  NTranNum: told.NTRANNUM ?? '',
  InfoSource: newListing.InfoSource,
  CertificateNO: told.CERTIFICATENO ?? '',
  CAuth: told.CAUTH ?? '',
  DFirstReg: told.DFIRSTREG ?? '',
  DStroRiskEnded: told.DSTRORISKENDED ?? '',
  DAnnualInsEnd: told.DANNUALINSEND ?? '',
  SalPrice: told.SALPRICE ?? '',
  Days: told.DAYS ?? '',
  LSCLinkManName: told.LSCLINKMANNAME ?? '',
  LSVTel: told.LSVTEL ?? '',
  CanTransName: switchOf(told.CANTRANSNAME),
  RegCert: switchOf(told.REGCERT),
  DrvingLicense: switchOf(told.DRVINGLICENSE),
  TradingAddr: told.TRADINGADDR ?? '',
  VehicleIntro: told.VEHICLEINTRO ?? '',
  VColorCode: told.VCOLOR ?? '',
  Transmission: told.TRANSMISSION ?? '',
});

/** An appraised truck, as the picker hands it over. */
export type PickedTruck = Omit<OfferableRow, 'DCOMMINSU'> & {
  /** The end of the truck's commercial insurance. */
  DANNUALINSEND?: string;
  /** @outside */
  INFOSOURCE: '';
  /** @outside The service's list of trucks doesn't tell it. */
  CERTIFICATENO: '';
};
export const pickedTruck = ({ DCOMMINSU, ...truck }: OfferableRow): PickedTruck => ({
  ...truck,
  DANNUALINSEND: DCOMMINSU,
  INFOSOURCE: '',
  CERTIFICATENO: '',
});
/** The truck's side of the bill; its fuel comes by a code, which has to be named. */
export const readPicked = (truck: PickedTruck): Partial<Listing> => ({
  VVin: truck.VVIN ?? '',
  VAsseBillno: truck.VASSEBILLNO ?? '',
  VEngineNO: truck.VENGINENO ?? '',
  VLicenseTag: truck.VLICENSETAG ?? '',
  OVBrandCode: truck.OBRANDNAME ?? '',
  OVSeriesCode: truck.OSERIESNAME ?? '',
  OCtypeCode: truck.OCTYPENAME ?? '',
  ODriveCode: truck.ODRIVENAME ?? '',
  OCarTypeCode: truck.OCARTYPENAME ?? '',
  OSoupCode: truck.OSOUPCODE ?? '',
  LetNorm: truck.LETNORM ?? '',
  Mileage: truck.NCHARAMILE ?? '',
  BSXSeriesCode: truck.BSXSERIESCODE ?? '',
  VFuelClass: '',
  NTranNum: truck.NTRANNUM ?? '',
  CertificateNO: truck.CERTIFICATENO,
  CAuth: truck.CAUTH ?? '',
  DFirstReg: truck.DFIRSTREG ?? '',
  DStroRiskEnded: truck.DSTRORISKENDED ?? '',
  DAnnualInsEnd: truck.DANNUALINSEND ?? '',
  VColorCode: truck.VCOLORCODE ?? '',
  Transmission: truck.TRANSMISSION ?? '',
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
