import type { Signal } from '@preact/signals';
import type { Check } from '../common/checks';
import { type Answer, call } from '../common/requests';
import type { Told } from '../common/services';
import { type Entry, entriesOf } from '../common/ui/entries';
import type { Offer } from '../common/ui/list_pop';
import type { PickRowProps } from '../common/ui/pick_row';
import { ChoiceRow, choiceOf, unchosen } from './choice_row';
import type { StoredKind } from './services';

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
export const newKind: TruckKind = {
  OVBrandCode: unchosen,
  OCageCode: unchosen,
  OVSeriesCode: unchosen,
  OCtypeCode: unchosen,
  ODriveCode: unchosen,
  OCarTypeCode: unchosen,
};

/** The choices that depend on another one: when that one changes, they are emptied. */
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

/** Choosing the same entry again leaves the choices that depend on it as they are. */
export const rechooseKind = (name: KindName, entry: Entry, now: TruckKind) =>
  entry.text === now[name].text ? { [name]: entry } : chooseKind(name, entry);

export const readKind = (told: Told<StoredKind>): TruckKind => ({
  OVBrandCode: choiceOf(told.OVBRANDCODE, told.OBRANDNAME),
  OCageCode: choiceOf(told.OCAGECODE, told.OCAGENAME),
  OVSeriesCode: choiceOf(told.OSERIESCODE, told.OSERIESNAME),
  OCtypeCode: choiceOf(told.OCTYPECODE, told.OCTYPENAME),
  ODriveCode: choiceOf(told.ODRIVECODE, told.ODRIVENAME),
  OCarTypeCode: choiceOf(told.OCARTYPECODE, told.OCARTYPENAME),
});

/**
 * What one of the six choices offers. When a choice that it depends on is still missing, the user is told so, and
 * nothing is offered.
 */
export async function kindList(name: KindName, kind: TruckKind): Promise<Offer<Entry>> {
  const codeOf = (other: KindName) => kind[other].code;
  const missing = (...others: KindName[]) => others.some((other) => !kind[other].text);
  switch (name) {
    case 'OVBrandCode':
      return offerOf(call('/EstimateUserinfo/GetManufacturer'), 'OBRANDCODE', 'OBRANDNAME');
    case 'OCageCode': {
      const checks: Check[] = [[missing('OVBrandCode'), '厂商没有选择']];
      const cabs = call('/EstimateUserinfo/GetCaType', { OBrandCode: codeOf('OVBrandCode') }, { checks });
      return offerOf(cabs, 'OCAGECODE', 'OCAGENAME');
    }
    case 'OVSeriesCode':
      return offerOf(call('/EstimateUserinfo/GetStrain'), 'OSERIESCODE', 'OSERIESNAME');
    case 'OCtypeCode': {
      const checks: Check[] = [[missing('OVSeriesCode'), '品系没有选择']];
      const types = call('/EstimateUserinfo/GetStrCarType', { OVSeriesCode: codeOf('OVSeriesCode') }, { checks });
      return offerOf(types, 'OCTYPECODE', 'OCTYPENAME');
    }
    case 'ODriveCode':
      return offerOf(call('/EstimateUserinfo/GetDriverType'), 'ODRIVECODE', 'ODRIVENAME');
    case 'OCarTypeCode': {
      const all = {
        manufacturer: codeOf('OVBrandCode'),
        cabType: codeOf('OCageCode'),
        strain: codeOf('OVSeriesCode'),
        strainCarType: codeOf('OCtypeCode'),
        driver: codeOf('ODriveCode'),
      };
      const isPartial = missing('OVBrandCode', 'OCageCode', 'OVSeriesCode', 'OCtypeCode', 'ODriveCode');
      const warning = '只有厂商、驾驶室类型、品系、品系车型、驱动形式都选择时，该项才可以选择';
      const models = call('/EstimateUserinfo/GetCarTypeName', all, { checks: [[isPartial, warning]] });
      return offerOf(models, 'OCARTYPECODE', 'OCARTYPENAME');
    }
  }
}
/** The rows of an answer, to choose one of. */
export async function offerOf<Row extends object>(
  asked: Promise<Answer<{ datalist?: Row[] }>>,
  code: keyof Row,
  text: keyof Row,
): Promise<Offer<Entry>> {
  const answer = await asked;
  // "unsent": the user has been told what is missing, another choice or the network. After any other failure he can load
  // the list again.
  if (!answer.ok) return answer.end === 'unsent' ? null : undefined;
  return entriesOf(answer.reply.datalist, code, text);
}

interface KindRowsProps extends Pick<PickRowProps<Entry>, 'required' | 'locked'> {
  of: Record<KindName, Signal<Entry>>;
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
