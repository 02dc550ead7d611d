import type { Check } from '../../common/checks';
import { GetUsedCarUserInfo } from '../../common/module_users';
import { isIdcard, isMobile } from '../../common/text';
import type { Entry } from '../../common/ui/entries';
import { choiceOf, codesOf, unchosen } from '../choice_row';
import { guessed } from '../dictionaries';
import { newKind, readKind, type TruckKind } from '../truck_kind';
import type { ToldBill } from './services';

/** What a dealer finds a used truck to be worth, and whose it is. The fields are the service's, in its order. */
export interface Bill extends TruckKind {
  VAsseBillno: string;
  VCus: string;
  UpdateOn: string;
  VCusName: string;
  VMobile: string;
  VCertificateType: Entry;
  VCertNo: string;
  VCusClass: Entry;
  /** `COEFFICIENT`: the share of their value that the maker's trucks keep. */
  OVBrandCode: Entry & { COEFFICIENT?: string };
  /** "Y": there is a reference price for the series. */
  OVSeriesCode: Entry & { COUNTFLAG?: string };
  VFuelClass: Entry;
  OSoupCode: string;
  LetNorm: Entry;
  VVin: string;
  VEngineNO: string;
  VColorCode: Entry;
  NCharaMile: string;
  VLicenseTag: string;
  DFirstReg: string;
  DCusOwn: string;
  DVehiInsp: string;
  DStroRiskEnded: string;
  VBuyChannel: Entry;
  /** What such a truck costs new; the service is sent four fifths of it. */
  NResetPrice: string;
  NumberCv: string;
  CarState: Entry;
  ReferPrice: string;
  NAssePrice: string;
  NPayTrue: string;
  NPreSalPrice: string;
  /** "Y": appraised item by item at a desk. */
  IsDetection: string;
}
export const newBill: Bill = {
  VAsseBillno: '',
  VCus: '',
  UpdateOn: '',
  VCusName: '',
  VMobile: '',
  VCertificateType: unchosen,
  VCertNo: '',
  VCusClass: unchosen,
  ...newKind,
  VFuelClass: unchosen,
  OSoupCode: '',
  LetNorm: unchosen,
  VVin: '',
  VEngineNO: '',
  VColorCode: unchosen,
  NCharaMile: '',
  VLicenseTag: '',
  DFirstReg: '',
  DCusOwn: '',
  DVehiInsp: '',
  DStroRiskEnded: '',
  VBuyChannel: unchosen,
  NResetPrice: '',
  NumberCv: '',
  CarState: unchosen,
  ReferPrice: '',
  NAssePrice: '',
  NPayTrue: '',
  NPreSalPrice: '',
  IsDetection: '',
};

/** The choices that come from dictionaries. */
export const dictionaryOf = {
  VCertificateType: guessed.documents,
  VCusClass: guessed.customerKinds,
  VFuelClass: 'USCVFuelClass',
  LetNorm: guessed.emissions,
  VColorCode: guessed.colours,
  VBuyChannel: 'USCPurchaseWay',
  CarState: guessed.conditions,
} as const;

/** The service's record. Fuel and purchase channel come by their codes alone. */
export function readBill(told: ToldBill): Bill {
  const kind = readKind(told);
  return {
    VAsseBillno: told.VASSEBILLNO ?? '',
    VCus: told.VCUS ?? '',
    UpdateOn: told.UPDATEON ?? '',
    VCusName: told.VCUSNAME ?? '',
    VMobile: told.VMOBILE ?? '',
    VCertificateType: choiceOf(told.VCERTIFICATETYPE, told.VCERTIFICATENAME),
    VCertNo: told.VCERTNO ?? '',
    VCusClass: choiceOf(told.VCUSCLASS, told.VCUSCLASSNAME),
    ...kind,
    OVBrandCode: { ...kind.OVBrandCode, COEFFICIENT: told.COEFFICIENT },
    OVSeriesCode: { ...kind.OVSeriesCode, COUNTFLAG: told.COUNTFLAG },
    VFuelClass: choiceOf(told.VFUELCLASS),
    OSoupCode: told.OSOUPCODE ?? '',
    LetNorm: choiceOf(told.LETNORM, told.LETNORMNAME),
    VVin: told.VVIN ?? '',
    VEngineNO: told.VENGINENO ?? '',
    VColorCode: choiceOf(told.VCOLORCODE, told.VCOLORCODENAME),
    NCharaMile: told.NCHARAMILE ?? '',
    VLicenseTag: told.VLICENSETAG ?? '',
    DFirstReg: told.DFIRSTREG ?? '',
    DCusOwn: told.DCUSOWN ?? '',
    DVehiInsp: told.DVEHIINSP ?? '',
    DStroRiskEnded: told.DSTRORISKENDED ?? '',
    VBuyChannel: choiceOf(told.VBUYCHANNEL),
    NResetPrice: told.NEWCARPRICE ?? '',
    NumberCv: told.NUMBERCV ?? '',
    CarState: choiceOf(told.CARSTATE, told.CARSTATENAME),
    ReferPrice: told.REFERPRICE ?? '',
    NAssePrice: told.NASSEPRICE ?? '',
    NPayTrue: told.NPAYTRUE ?? '',
    NPreSalPrice: told.NPRESALPRICE ?? '',
    IsDetection: told.ISDETECTION ?? '',
  };
}

/** A customer on record, as the list of customers hands him over. */
export interface ChosenOwner {
  vCusId?: string;
  vCusName?: string;
  vCusTel?: string;
  vCusType?: string;
  vCusTypeName?: string;
  vCerType?: string;
  vCerTypeName?: string;
  vCerNo?: string;
}
export const readOwner = (chosen: ChosenOwner): Partial<Bill> => ({
  VCus: chosen.vCusId ?? '',
  VCusName: chosen.vCusName ?? '',
  VMobile: chosen.vCusTel ?? '',
  VCertificateType: choiceOf(chosen.vCerType, chosen.vCerTypeName),
  VCertNo: chosen.vCerNo ?? '',
  VCusClass: choiceOf(chosen.vCusType, chosen.vCusTypeName),
});

/** What counts of a new truck's price, for the service and in the reference price: four fifths. */
export const countedPrice = (newPrice: string) => Number(newPrice) * 0.8;

/** The bill as it is saved. In the service's order `IsDetection` comes last, behind `CUploadFlag`. */
export function billData(bill: Bill) {
  const { IsDetection, ...codes } = codesOf(bill);
  return {
    VAppraiserID: GetUsedCarUserInfo()?.nuserid,
    DAsseEnd: new Date().toISOString(),
    ...codes,
    VCertNo: bill.VCertNo.toUpperCase(),
    VVin: bill.VVin.toUpperCase(),
    VEngineNO: bill.VEngineNO.toUpperCase(),
    VLicenseTag: bill.VLicenseTag.toUpperCase(),
    NResetPrice: countedPrice(bill.NResetPrice),
    CUploadFlag: 'Y',
    IsDetection: IsDetection || 'N',
  };
}
export const customerData = ({ VCusName, VMobile, VCertificateType, VCertNo, VCusClass }: Bill) => ({
  VCusName,
  VMobile,
  VCertificateType: VCertificateType.code,
  VCertNo: VCertNo.toUpperCase(),
  VCusClass: VCusClass.code,
});

export const identityCard = '身份证';
/** Document "99" is the one without a number. */
export const hasNumber = (document: Entry) => document.code !== '99';

export const checkCustomer = (bill: Bill): Check[] => [
  [!bill.VCusName, '客户名称不能为空', '客户名称'],
  [!bill.VCertificateType.text, '证件类型不能为空', '证件类型'],
  [hasNumber(bill.VCertificateType) && !bill.VCertNo, '证件号码不能为空', '证件号码'],
  [!bill.VCusClass.text, '客户类别不能为空', '客户类别'],
];
/** The rows that a customer's record leaves to be filled in. A document that is chosen anew needs its number, too. */
export function lackingOf(bill: Bill): string[] {
  const rows = checkCustomer(bill).flatMap(([fails, , row]) => (fails && row ? [row] : []));
  return rows.includes('证件类型') ? [...rows, '证件号码'] : rows;
}
export const checkNewCustomer = (bill: Bill): Check[] => [
  ...checkCustomer(bill),
  [bill.VMobile && !isMobile(bill.VMobile), '请输入正确的电话号码', '客户手机'],
  [bill.VCertificateType.text === identityCard && !isIdcard(bill.VCertNo), '请输入正确的证件号码', '证件号码'],
];
export const checkTruck = (bill: Bill): Check[] => [
  [!bill.OVBrandCode.text, '厂商不能为空', '厂商'],
  [!bill.OCageCode.text, '驾驶室类型不能为空', '驾驶室类型'],
  [!bill.OVSeriesCode.text, '品系不能为空', '品系'],
  [!bill.OCtypeCode.text, '品系车型不能为空', '品系车型'],
  [!bill.ODriveCode.text, '驱动形式不能为空', '驱动形式'],
  [!bill.OCarTypeCode.text, '车型名称不能为空', '车型名称'],
  [!bill.OSoupCode, '发动机马力不能为空', '发动机马力'],
  [!bill.VFuelClass.text, '燃油类型不能为空', '燃油类型'],
  [!bill.LetNorm.text, '排放标准不能为空', '排放标准'],
  [!bill.VVin, '底盘号不能为空', '底盘号'],
  [bill.VVin.length < 16, '当前输入的底盘号位数不足,请重新输入！', '底盘号'],
  [!bill.VEngineNO, '发动机号不能为空', '发动机号'],
  [!bill.VColorCode.text, '车身颜色不能为空', '车身颜色'],
  [!bill.NCharaMile, '表征里程不能为空', '表征里程'],
  [!bill.VLicenseTag, '车牌号不能为空', '车牌号'],
  [!bill.DFirstReg, '初次登记日期不能为空', '初次登记'],
  [!bill.DCusOwn, '客户拥有日期不能为空', '客户拥有'],
  [!bill.DVehiInsp, '年检日期不能为空', '年检'],
  [!bill.DStroRiskEnded, '交强险到期日期不能为空', '交强险到期'],
  [!bill.VBuyChannel.text, '收购渠道不能为空', '收购渠道'],
  [!bill.NAssePrice, '实际评估价格不能为空', '实际评估价'],
  [!bill.NPayTrue, '收购价格不能为空', '收购价格'],
  [!bill.NPreSalPrice, '预计销售价格不能为空', '预计销售价'],
];
