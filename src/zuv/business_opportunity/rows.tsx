import type { Signal } from '@preact/signals';
import type { ComponentChildren, ComponentProps } from 'preact';
import { dayText } from '../../common/dates';
import { phone } from '../../common/phone';
import { showFailure } from '../../common/requests';
import { MultiSelectRow } from '../../common/ui/check_pop';
import { fromDictionary, namesOf } from '../../common/ui/entries';
import { SwitchRow } from '../../common/ui/form_rows';
import { SelectRow } from '../../common/ui/list_pop';
import { FieldRow, Row, TextRow } from '../../common/ui/pieces';
import { choose, isOffered, missingBefore } from './choices';
import { fields, now, set } from './form';
import { countDEstimateBuyDate } from './purchase_intent';
import type { FieldName, FieldsOf, Flag, TextName } from './record';

/** Rows that belong to one field of the opportunity. Each redraws itself alone. */
interface Of<N extends FieldName> {
  of: N;
  label: string;
}
/** Fields that hold a code, with its name in a second field. */
type Named = TextName & { [N in FieldName]: `${N}Name` extends FieldName ? N : never }[FieldName];

/** Shows its rows only while the condition `is` holds. */
export const When = ({ is, children }: { is: () => unknown; children: ComponentChildren }) => (
  <>{is() ? children : null}</>
);

/** What came as a number is shown as text. */
const textOf = (of: FieldsOf<string | number>) => fields[of] as Signal<string>;
type TypingProps<Props> = Of<FieldsOf<string | number>> & Omit<Props, 'value' | 'label'>;
export const Text = ({ of, ...row }: TypingProps<ComponentProps<typeof FieldRow>>) => (
  <FieldRow {...row} value={textOf(of)} />
);
export const Area = ({ of, ...row }: TypingProps<ComponentProps<typeof TextRow>>) => (
  <TextRow {...row} value={textOf(of)} />
);

/** A field that only the services fill: the user can't change it. */
export const Shown = ({ of, label, empty }: Of<TextName> & { empty?: string }) => (
  <Row label={label}>{fields[of].value || <small>{empty}</small>}</Row>
);

interface ChoiceProps extends Of<Named> {
  required?: boolean;
  /** The dictionary. */
  from: string;
  locked?: boolean;
  /** Loads what the choice depends on, before the entries are offered. */
  after?: () => Promise<unknown>;
}
/** One code of a dictionary. */
export const Choice = ({ of, from, after, ...row }: ChoiceProps) => (
  <SelectRow
    {...row}
    chosen={{ code: fields[of].value, text: fields[`${of}Name`].value }}
    entries={async () => {
      const missing = missingBefore(of, now());
      if (missing) {
        showFailure(missing, 'alert');
        return null;
      }
      if (after && !(await after())) return undefined;
      return fromDictionary(from, isOffered(of, now()))();
    }}
    onPick={(entry) => {
      set(choose(of, entry, now()));
      if (of === 'vHopeDegree') checkDate();
    }}
  />
);
/** A level without a purchase date proposes one; one that doesn't fit the level is told of. */
function checkDate() {
  const { change, failure } = countDEstimateBuyDate(now(), dayText());
  if (change) set(change);
  if (failure) phone.dialogs.toast(failure);
}

/** Any number of codes of a dictionary. */
export const Choices = ({ of, from, label }: Of<FieldsOf<string[]>> & { from: string }) => {
  const names = of.replace(/List$/, 'Name') as TextName;
  return (
    <MultiSelectRow
      label={label}
      entries={fromDictionary(from)}
      chosen={fields[of].value.map((code) => ({ code, text: '' }))}
      nameOf={() => fields[names].value}
      onPick={(ticked) => set({ [of]: ticked.map(({ code }) => code), [names]: namesOf(ticked) })}
    />
  );
};

interface ToggleProps extends Of<FieldsOf<Flag | ''>> {
  /** What "on" is stored as. */
  on?: Flag;
  /** Fields that are emptied when the switch is turned off. */
  clears?: readonly TextName[];
}
export const Toggle = ({ of, label, on = 1, clears = [] }: ToggleProps) => (
  <SwitchRow
    label={label}
    on={fields[of].value === on}
    onSwitch={(turned) =>
      set({
        [of]: turned ? on : 1 - on,
        ...(!turned && Object.fromEntries(clears.map((name) => [name, '']))),
      })
    }
  />
);
