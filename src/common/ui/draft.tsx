import './draft.css';
import { batch, effect, type Signal, signal } from '@preact/signals';
import { phone } from '../phone';
import { getUserInfo, readRecord, removeRecord, writeRecord } from '../settings';
import { askUser } from './message_box';
import { Button } from './pieces';

const week = 7 * 24 * 3600 * 1000;
/** After the last key; the user has paused. */
const rest = 300;

interface Kept<T> {
  typed: T;
  /** Of the stored record that it was typed over. */
  stamp: string;
  time: number;
}

/** The place on the phone for what this user has typed in this screen about one record. */
export function draftOf<T extends object>(...record: unknown[]) {
  const isOld = (key: string) => !((readRecord<Kept<T>>(key)?.time ?? 0) > Date.now() - week);
  for (const key of phone.store.keys()) if (key.startsWith('Draft.') && isOld(key)) removeRecord(key);
  const { userid } = getUserInfo();
  const key = ['Draft', userid, phone.windows.id, ...record].join('.');
  return {
    read: () => readRecord<Kept<T>>(key),
    write(typed: T, stamp = '') {
      if (!Object.keys(typed).length) removeRecord(key);
      // Who has signed out meanwhile leaves nothing behind.
      else if (getUserInfo().userid === userid) writeRecord(key, { typed, stamp, time: Date.now() });
    },
  };
}

interface DraftStripProps {
  /** Given when the text is not in the form yet. */
  onTake?: () => void;
  onDrop: () => void;
}
export const DraftStrip = ({ onTake, onDrop }: DraftStripProps) => (
  <div class="draft">
    <span>{onTake ? '资料已更新，上次没有保存的内容仍可填入' : '已恢复上次没有保存的内容'}</span>
    {onTake && (
      <Button small onTap={onTake}>
        填入
      </Button>
    )}
    <Button small onTap={async () => (await askUser('放弃上次没有保存的内容？')) && onDrop()}>
      放弃
    </Button>
  </div>
);

type Values = Record<string, unknown>;
/**
 * Keeps what is typed in a form until the service has it or the user gives it up, also when the phone ends the app. The
 * form that opens again has it at once, unless its record has changed meanwhile: then the user decides. `fields` are all
 * that he can fill in but for secrets and certificate numbers, since the store is plain text.
 */
export function formDraft(fields: Record<string, Signal<any>>) {
  let place: ReturnType<typeof draftOf<Values>> | undefined;
  let stamp = '';
  /** The form without what the user has typed. */
  let base: Values = {};
  let timer: ReturnType<typeof setTimeout>;
  /** What an earlier visit has left, in the form or only offered. */
  const left = signal<{ typed: Values; stamp: string; isTaken: boolean } | null>(null);

  const read = (): Values => Object.fromEntries(Object.entries(fields).map(([name, { value }]) => [name, value]));
  const isOther = (one: unknown, other: unknown) => one !== other && JSON.stringify(one) !== JSON.stringify(other);
  const differing = (form: Values, other: Values) =>
    Object.fromEntries(Object.entries(form).filter(([name, value]) => isOther(value, other[name])));
  const take = (values: Values) =>
    batch(() => {
      for (const [name, value] of Object.entries(values)) if (fields[name]) fields[name].value = value;
    });
  function write() {
    clearTimeout(timer);
    const offered = left.peek()?.isTaken ? null : left.peek();
    place?.write({ ...offered?.typed, ...differing(read(), base) }, offered?.stamp ?? stamp);
  }
  effect(() => {
    for (const field of Object.values(fields)) field.value;
    clearTimeout(timer);
    timer = setTimeout(write, rest);
  });
  document.addEventListener('visibilitychange', write);

  function restore() {
    const { typed } = left.peek()!;
    left.value = { typed, stamp, isTaken: true };
    take(typed);
  }
  function discard() {
    const { typed, isTaken } = left.peek()!;
    left.value = null;
    if (isTaken) take(Object.fromEntries(Object.keys(typed).map((name) => [name, base[name]])));
    write();
  }

  return {
    /** The form stands as its service knows it; what changes from now on is the user's. True when he has it back. */
    start(record = '', recordStamp = ''): boolean {
      place = draftOf(record);
      stamp = recordStamp;
      base = read();
      const kept = place.read();
      left.value = kept && { ...kept, isTaken: false };
      if (kept?.stamp !== stamp) return false;
      restore();
      return true;
    },
    /** For what the services fill in later: it is not the user's. */
    fill(change: () => void) {
      const before = read();
      change();
      base = { ...base, ...differing(read(), before) };
    },
    /** The service has it, or the user has given it up. */
    drop() {
      base = read();
      left.value = null;
      place?.write({});
    },
    /** For the top of the page. */
    strip: () => left.value && <DraftStrip onTake={left.value.isTaken ? undefined : restore} onDrop={discard} />,
  };
}
export type Draft = ReturnType<typeof formDraft>;
