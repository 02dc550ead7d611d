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
