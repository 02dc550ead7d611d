import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import type { CallOptions, Reply } from '../common/requests';
import { Failed } from '../common/ui/pieces';
import { askService } from './service';

interface Options<R> extends CallOptions {
  /** Runs on each reply that counts. */
  onRead?: (reply: R & Reply) => unknown;
}
/** What a screen reads when it opens. A failure has been told; its place then offers to ask again. */
export function makeReading<R>(
  path: Parameters<typeof askService>[0],
  data: object,
  { onRead, ...options }: Options<R> = {},
) {
  const reply = signal<(R & Reply) | null>(null);
  const failed = signal(false);
  let question = 0;

  /** The newest question counts. What was read before stays when a later one fails. */
  async function load(): Promise<void> {
    const own = ++question;
    failed.value = false;
    const answer = await askService<R>(path, data, options);
    if (own !== question) return;
    failed.value = !answer.ok && !reply.peek();
    if (!answer.ok) return;
    reply.value = answer.reply;
    onRead?.(answer.reply);
  }
  return { reply, failed, load };
}
type Reading<R> = ReturnType<typeof makeReading<R>>;

/** What has been read, once it is there. */
export function Read<R>({ of, children }: { of: Reading<R>; children: (reply: R & Reply) => ComponentChildren }) {
  if (of.failed.value) return <Failed onRetry={of.load} />;
  return <>{of.reply.value && children(of.reply.value)}</>;
}
