/** What a record says, row by row: the label and the field that it shows. */
export type FactsOf<R> = readonly (readonly [label: string, field: keyof R & string])[];

export const factsOf = <R extends object>(record: R | undefined, facts: FactsOf<R>) =>
  Object.fromEntries(facts.map(([label, field]) => [label, record?.[field] as string | undefined]));

/** Where the vehicle is, and which it is. */
export const vehicleFacts = [
  ['紧急程度', 'vLevelName'],
  ['故障地址', 'vAddress'],
  ['发动机号', 'vEngine'],
  ['底盘号', 'vVIN'],
  ['车辆型号', 'vVehicleType'],
  ['购车日期', 'dBuyTime'],
  ['首保日期', 'dMaintainTime'],
  ['车牌号', 'vLicence'],
] as const;

/** All that is known of a bill's vehicle, and of its customer. */
export const productFacts = [
  ['VIN', 'vVIN'],
  ['发动机号', 'vEngine'],
  ['车辆型号', 'vVehicleType'],
  ['生产日期', 'dProductTime'],
  ['销售车型', 'vCarType'],
  ['产品代码', 'vProduct'],
  ['购车日期', 'dBuyTime'],
  ['牌照号', 'vLicence'],
  ['行驶里程', 'nMile'],
  ['定保单位', 'vMaintainAddress'],
  ['品牌代码', 'vBrand'],
  ['合格证号', 'vCertificateNo'],
  ['发票号', 'vInvoiceNo'],
  ['变速箱号', 'vGearbox'],
  ['保养日期', 'dMaintainTime'],
  ['经销商', 'vDlrName'],
  ['后桥型号', 'vRearAxleType'],
  ['后桥速比', 'vRearAxleRatio'],
  ['分类', 'vClass'],
  ['变速箱型号', 'vGearboxType'],
  ['发动机型号', 'vEngineType'],
  ['大客户级别', 'vCustLevel'],
] as const;
export const customerFacts = [
  ['客户名称', 'vCustName'],
  ['客户状态', 'vCustStatus'],
  ['联系电话', 'vCustTel'],
  ['移动电话', 'vCustPhone'],
  ['省份', 'vProvie'],
  ['城市', 'vCity'],
  ['县镇', 'vCounty'],
  ['乡村/社区', 'vTownship'],
  ['村屯/小区', 'vVillage'],
  ['邮编', 'vPostcode'],
  ['地址', 'vCustAddress'],
] as const;
