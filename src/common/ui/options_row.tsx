import { type Signal, signal } from '@preact/signals';
import type { Entry } from './entries';
import { TicksRow, type TicksRowProps } from './form_rows';
import { Row } from './pieces';

/** Choices that come from a service. */
export interface Options<T extends Entry = Entry> {
  entries: Signal<readonly T[] | undefined>;
  load: () => Promise<void>;
}
export function makeOptions<T extends Entry>(
  source: () => Promise<readonly T[] | undefined>,
  arrived?: (entries: readonly T[]) => void,
): Options<T> {
  const entries = signal<readonly T[]>();
  const load = async () => {
    const list = await source();
    if (list) arrived?.(list);
    entries.value = list;
  };
  return { entries, load };
}

/** Shows the choices to tick. As long as there are none, a tap asks the service for them again. */
export const OptionsRow = ({ of, ...row }: Omit<TicksRowProps, 'entries'> & { of: Options }) => {
  const entries = of.entries.value;
  return entries?.length ? (
    <TicksRow {...row} entries={entries} />
  ) : (
    <Row
      label={row.label}
      required={row.required}
      hint={entries ? '暂无可选项，点击重新加载' : '点击加载'}
      onTap={of.load}
    />
  );
};
