import { Row } from '../../common/ui/pieces';

/** What a record says, row by row: the label and the field that it shows. */
export type FactsOf<R> = readonly (readonly [label: string, field: keyof R & string])[];

export const FactRows = <R extends object>({ of, facts }: { of: R | undefined; facts: FactsOf<R> }) => (
  <>
    {facts.map(([label, field]) => (
      <Row key={field} label={label}>
        {of?.[field] as string | undefined}
      </Row>
    ))}
  </>
);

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
