import type { CallOptions, Reply } from '../common/requests';
import type { ReplyTo, Sent } from '../common/services';
import { makeReading, type Reading } from '../common/ui/reading';
import { askService, type ServicePath } from './service';

interface Options<R> extends CallOptions {
  /** Runs on each reply, unless the screen has asked again since. */
  onRead?: (reply: R) => unknown;
}

/** A reply of the after-sales service that a screen opens with. */
export function readService<P extends ServicePath>(
  path: P,
  data: Sent<P>,
  options?: Options<ReplyTo<P>>,
): Reading<ReplyTo<P>>;
export function readService(
  path: ServicePath,
  data: object,
  { onRead, ...options }: Options<Reply> = {},
): Reading<Reply> {
  return makeReading(async () => {
    const answer = await askService(path as never, data, options);
    return answer.ok && answer.reply;
  }, onRead);
}
