import './draft.css';
import { batch, effect, signal } from '@preact/signals';
import { phone } from '../phone';
import { readRecord, removeRecord, writeRecord } from '../settings';
import { personOf } from '../unsent';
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
  /** The same as it went out with a save, while nobody knows the end of that. */
  sent?: T;
}

/** The place on the phone for what this user has typed in this screen about one record. */
export function draftOf<T extends object>(...record: unknown[]) {
  const isOld = (key: string) => !((readRecord<Kept<T>>(key)?.time ?? 0) > Date.now() - week);
  for (const key of phone.store.keys()) if (key.startsWith('Draft.') && isOld(key)) removeRecord(key);
  const author = personOf();
  const key = ['Draft', author, phone.windows.id, ...record].join('.');
  return {
    read: () => readRecord<Kept<T>>(key),
    write(typed: T, stamp = '', sent?: T) {
      if (!Object.keys(typed).length) removeRecord(key);
      // Who has signed out meanwhile leaves nothing behind.
      else if (personOf() === author) writeRecord(key, { typed, stamp, time: Date.now(), sent });
    },
  };
}

interface DraftStripProps {
  /** Given when the text is not in the form yet. */
  onTake?: () => void;
  onDrop: () => void;
  /** It went out, and nobody knows yet whether it was stored. */
  isSent?: boolean;
  /** Something of it was not kept. */
  isPartial?: boolean;
}
/** For text that is in the form, and for text that is only offered; the second ones when it was sent. */
const taken = ['已恢复上次没有保存的内容', '上次提交还不能确定是否已保存，再次提交时会先核对'];
const offered = ['资料已更新，上次没有保存的内容仍可填入', '资料已更新，上次提交的内容如不在其中，仍可填入'];
export const DraftStrip = ({ onTake, onDrop, isSent, isPartial }: DraftStripProps) => (
  <div class="draft">
    <span>
      {(onTake ? offered : taken)[Number(!!isSent)]}
      {isPartial && '，证件等个人信息请重新填写'}
    </span>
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

/** A signal, or several that count as one, such as the rows of a table. */
export interface DraftField {
  value: any;
}
type Values = Record<string, unknown>;
const isOther = (one: unknown, other: unknown) => one !== other && JSON.stringify(one) !== JSON.stringify(other);
/** Services write an amount in another way than the user, and cut what is blank at the ends. */
function isSameFor(user: unknown, service: unknown) {
  const [one, other] = [user, service].map((value) =>
    Array.isArray(value) ? value.join() : String(value ?? '').trim(),
  );
  return one === other || (!!one && !!other && Number(one) === Number(other));
}
const differing = (form: Values, other: Values) =>
  Object.fromEntries(Object.entries(form).filter(([name, value]) => isOther(value, other[name])));

/**
 * Keeps what is typed in a form until the service has it or the user gives it up, whichever way he leaves. The form that
 * opens again has it at once, unless its record has changed meanwhile: then the user decides. `fields` are all that he
 * can fill in; `unkept` names those that never lie on the phone, since the store is plain text: secrets, certificates.
 * They come back empty, so that nobody's number stands beside the name of somebody else.
 */
export function formDraft<F extends Record<string, DraftField>>(fields: F, unkept: readonly (keyof F & string)[] = []) {
  let place: ReturnType<typeof draftOf<Values>> | undefined;
  let stamp = '';
  const read = (): Values => Object.fromEntries(Object.entries(fields).map(([name, { value }]) => [name, value]));
  const empty = read();

  /** The form without what the user has typed. */
  let base: Values = {};
  let sent: Values | undefined;
  /** While the record is read again: the form before, and what goes over it. */
  let again: { form: Values; typed: Values } | undefined;
  let timer: ReturnType<typeof setTimeout>;
  /** What an earlier visit has left, in the form or only offered. */
  const left = signal<{ typed: Values; isTaken: boolean; stamp: string; isSent?: boolean } | null>(null);

  /** What the service does not have yet. */
  const typed = (): Values => (place ? differing(read(), base) : {});
  const isUnkept = (name: string) => unkept.includes(name);
  /** As it may lie there. A change to nothing but unkept fields leaves no trace. */
  const forPhone = (values: Values): Values =>
    Object.keys(values).every(isUnkept)
      ? {}
      : Object.fromEntries(Object.entries(values).map(([name, value]) => [name, isUnkept(name) ? empty[name] : value]));
  const take = (values: Values) =>
    batch(() => {
      for (const [name, value] of Object.entries(values)) if (fields[name]) fields[name].value = value;
    });
  function write() {
    clearTimeout(timer);
    const offered = left.peek()?.isTaken ? null : left.peek();
    place?.write({ ...offered?.typed, ...forPhone(typed()) }, offered?.stamp ?? stamp, sent && forPhone(sent));
  }
  function writeSoon() {
    clearTimeout(timer);
    timer = setTimeout(write, rest);
  }
  effect(() => {
    for (const field of Object.values(fields)) field.value;
    writeSoon();
  });
  document.addEventListener('visibilitychange', write);
  window.addEventListener('pagehide', write);

  function restore() {
    const { typed } = left.peek()!;
    left.value = { typed, stamp, isTaken: true, isSent: !!sent };
    take(typed);
  }
  function discard() {
    const { typed, isTaken } = left.peek()!;
    left.value = null;
    sent = undefined;
    if (isTaken) take(Object.fromEntries(Object.keys(typed).map((name) => [name, base[name]])));
    write();
  }
  /** For what the services fill in later: it is not the user's. */
  function fill(change: () => void) {
    const before = read();
    change();
    base = { ...base, ...differing(read(), before) };
  }
  /** The service has it, or the user has given it up. */
  function drop() {
    base = read();
    sent = undefined;
    left.value = null;
    place?.write({});
  }

  return {
    /** The form stands as its service knows it; what changes from now on is the user's. True when he has it back. */
    start(record = '', recordStamp = ''): boolean {
      place = draftOf(record);
      stamp = recordStamp;
      // A new record has nothing to be read again.
      if (!again || isOther(read(), again.form)) base = read();
      if (again) {
        take(again.typed);
        return true;
      }
      const found = place.read();
      const isStored = found && Object.keys(differing(found.typed, base)).every(isUnkept);
      if (isStored) place.write({});
      // Of a record that was there before, the record itself has told.
      sent = stamp || isStored ? undefined : found?.sent;
      left.value = found && !isStored ? { ...found, isTaken: false, isSent: !!found.sent } : null;
      if (isStored || found?.stamp !== stamp) return false;
      restore();
      return true;
    },
    typed,
    /** The service has given the record an id or a new stamp: what is typed from now on belongs to that. */
    rename(record: string, recordStamp = '') {
      place?.write({});
      place = draftOf(record);
      stamp = recordStamp;
      writeSoon();
    },
    fill,
    drop,
    /** For the top of the page. */
    strip() {
      if (!left.value) return null;
      const { typed, isTaken, isSent } = left.value;
      const isPartial = isTaken && Object.keys(typed).some(isUnkept);
      return (
        <DraftStrip onTake={isTaken ? undefined : restore} onDrop={discard} isSent={isSent} isPartial={isPartial} />
      );
    },

    // For `submit`.
    send() {
      sent = typed();
      write();
    },
    isSent: () => !!sent,
    /** Whether a record has what was sent, as far as it tells: a colleague's change gives it another stamp too. */
    isIn: (record: object) =>
      Object.entries(sent ?? {}).every(
        ([name, value]) => !(name in record) || isSameFor(value, (record as Values)[name]),
      ),
    /** Nothing of it was stored. */
    failed() {
      sent = undefined;
      write();
    },
    /** The service has what was sent; `change` takes over what it made of it. True when more was typed since. */
    arrived(change: () => void): boolean {
      const isBehind = !!sent && isOther(read(), { ...base, ...sent });
      if (isBehind) sent = undefined;
      else drop();
      fill(change);
      return isBehind;
    },
    /** Reads the record again under what the user has typed. True when it had changed. */
    async renew(reread: () => unknown): Promise<boolean> {
      const old = stamp;
      again = { form: read(), typed: typed() };
      await reread();
      again = undefined;
      return stamp !== old;
    },
  };
}
export type Draft = ReturnType<typeof formDraft>;
