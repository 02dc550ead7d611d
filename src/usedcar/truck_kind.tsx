import type { Signal } from '@preact/signals';
import type { Check } from '../common/checks';
import { call } from '../common/requests';
import { type Entry, entriesOf } from '../common/widgets/entries';
import type { Offer } from '../common/widgets/list_pop';
import type { PickRowProps } from '../common/widgets/pick_row';
import { ChoiceRow, unchosen } from './choice_row';

/** What kind of truck it is, in six choices. */
export interface TruckKind {
  OVBrandCode: Entry;
  OCageCode: Entry;
  OVSeriesCode: Entry;
  OCtypeCode: Entry;
  ODriveCode: Entry;
  OCarTypeCode: Entry;
}
export type KindName = keyof TruckKind;

const labels: Record<KindName, string> = {
  OVBrandCode: '厂商',
  OCageCode: '驾驶室类型',
  OVSeriesCode: '品系',
  OCtypeCode: '品系车型',
  ODriveCode: '驱动形式',
  OCarTypeCode: '车型名称',
};
const kindNames = Object.keys(labels) as KindName[];
export const newKind = Object.fromEntries(kindNames.map((name) => [name, unchosen])) as unknown as TruckKind;

/** What a choice leaves without meaning. */
const below: Record<KindName, KindName[]> = {
  OVBrandCode: ['OCageCode', 'OCarTypeCode'],
  OCageCode: ['OCarTypeCode'],
  OVSeriesCode: ['OCtypeCode', 'OCarTypeCode'],
  OCtypeCode: ['OCarTypeCode'],
  ODriveCode: ['OCarTypeCode'],
  OCarTypeCode: [],
};
export const chooseKind = (name: KindName, entry: Entry): Partial<TruckKind> => ({
  ...Object.fromEntries(below[name].map((other) => [other, unchosen])),
  [name]: entry,
});

/** The same choice once more changes nothing else. */
export const rechooseKind = (name: KindName, entry: Entry, now: TruckKind) =>
  entry.text === now[name].text ? { [name]: entry } : chooseKind(name, entry);

/** The fields in which the service gives a code and its name. */
const stored: Record<KindName, [code: string, name: string]> = {
  OVBrandCode: ['OVBRANDCODE', 'OBRANDNAME'],
  OCageCode: ['OCAGECODE', 'OCAGENAME'],
  OVSeriesCode: ['OSERIESCODE', 'OSERIESNAME'],
  OCtypeCode: ['OCTYPECODE', 'OCTYPENAME'],
  ODriveCode: ['ODRIVECODE', 'ODRIVENAME'],
  OCarTypeCode: ['OCARTYPECODE', 'OCARTYPENAME'],
};
export const readKind = (record: Record<string, unknown>) =>
  Object.fromEntries(
    kindNames.map((name) => {
      const [code, text] = stored[name].map((field) => String(record[field] ?? ''));
      return [name, { code, text }];
    }),
  ) as unknown as TruckKind;

/** The lists of the appraisals, each with what has to be chosen before. Nothing is offered when that is missing. */
export async function kindList(name: KindName, kind: TruckKind): Promise<Offer<Entry>> {
  const codeOf = (other: KindName) => kind[other].code;
  const missing = (...others: KindName[]) => others.some((other) => !kind[other].text);
  const lists: Record<KindName, { path: string; data?: object; checks?: Check[] }> = {
    OVBrandCode: { path: '/EstimateUserinfo/GetManufacturer' },
    OCageCode: {
      path: '/EstimateUserinfo/GetCaType',
      data: { OBrandCode: codeOf('OVBrandCode') },
      checks: [[missing('OVBrandCode'), '厂商没有选择']],
    },
    OVSeriesCode: { path: '/EstimateUserinfo/GetStrain' },
    OCtypeCode: {
      path: '/EstimateUserinfo/GetStrCarType',
      data: { OVSeriesCode: codeOf('OVSeriesCode') },
      checks: [[missing('OVSeriesCode'), '品系没有选择']],
    },
    ODriveCode: { path: '/EstimateUserinfo/GetDriverType' },
    OCarTypeCode: {
      path: '/EstimateUserinfo/GetCarTypeName',
      data: {
        manufacturer: codeOf('OVBrandCode'),
        cabType: codeOf('OCageCode'),
        strain: codeOf('OVSeriesCode'),
        strainCarType: codeOf('OCtypeCode'),
        driver: codeOf('ODriveCode'),
      },
      checks: [
        [
          missing('OVBrandCode', 'OCageCode', 'OVSeriesCode', 'OCtypeCode', 'ODriveCode'),
          '只有厂商、驾驶室类型、品系、品系车型、驱动形式都选择时，该项才可以选择',
        ],
      ],
    },
  };
  const { path, data, checks } = lists[name];
  const answer = await call<{ datalist?: Record<string, string>[] }>(path, data, { checks });
  if (!answer.ok) return answer.end === 'unsent' ? null : undefined;
  const [code, text] = stored[name];
  // The list of makers names its code in its own way.
  return entriesOf(answer.reply.datalist, name === 'OVBrandCode' ? 'OBRANDCODE' : code, text);
}

interface KindRowsProps extends Pick<PickRowProps<Entry>, 'required' | 'locked'> {
  of: { [N in KindName]: Signal<Entry> };
  offered: (name: KindName) => Offer<Entry> | Promise<Offer<Entry>>;
  onPick: (name: KindName, entry: Entry) => void;
  optional?: boolean;
}
export const KindRows = ({ of, offered, onPick, ...row }: KindRowsProps) => (
  <>
    {kindNames.map((name) => (
      <ChoiceRow
        {...row}
        key={name}
        label={labels[name]}
        from={() => offered(name)}
        chosen={of[name].value}
        onPick={(entry) => onPick(name, entry)}
      />
    ))}
  </>
);
