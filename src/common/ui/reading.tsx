import { type ReadonlySignal, type Signal, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { logError } from '../log';
import { Failed, Waiting } from './pieces';

export interface Reading<T> {
  /** What was read. It stays when a later `load` fails. */
  readonly data: Signal<T | undefined>;
  /** There is nothing to show. The failure itself has been told. */
  readonly failed: ReadonlySignal<boolean>;
  load(): Promise<void>;
  /** Reads again after the user has changed something. If that fails, the old data goes, as it may be wrong. */
  reload(): Promise<void>;
}

/**
 * What a screen reads before it can show itself; `read` answers with nothing when it failed. Only the newest call of
 * `read` counts, and `onRead` runs for no other.
 */
export function makeReading<T>(read: () => Promise<T | false | undefined>, onRead?: (data: T) => unknown): Reading<T> {
  const data = signal<T>();
  const failed = signal(false);
  let newest = 0;
  async function ask(keepsOld: boolean) {
    const own = ++newest;
    failed.value = false;
    const found = await read().catch((error) => logError('读取报错。', error));
    if (own !== newest) return;
    if (found || !keepsOld) data.value = found || undefined;
    if (found) await onRead?.(found);
    else failed.value = !data.peek();
  }
  return { data, failed, load: () => ask(true), reload: () => ask(false) };
}

interface ReadProps<T> {
  of: Reading<T>;
  /** What a failure says. When it is empty or left out, the usual words stand there. */
  failure?: ComponentChildren;
  children?: ComponentChildren | ((data: T) => ComponentChildren);
}
/** Shows what has been read. Until then it says that the data is loading, or offers to try again. */
export function Read<T>({ of, failure, children }: ReadProps<T>) {
  if (of.failed.value) return <Failed onRetry={of.load}>{failure || undefined}</Failed>;
  if (of.data.value === undefined) return <Waiting />;
  return <>{typeof children === 'function' ? children(of.data.value) : children}</>;
}
