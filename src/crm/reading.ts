import type { Asked, CallOptions } from '../common/requests';
import type { ReplyTo, Sent } from '../common/services';
import { makeReading, type Reading } from '../common/ui/reading';
import { askService, type ServicePath } from './service';

interface Options<R> extends CallOptions {
  /** Runs on each reply, unless the screen has asked again since. */
  onRead?: (reply: R) => unknown;
}

/** A reply of the after-sales service that a screen opens with. */
export const readService = <P extends ServicePath>(
  path: P,
  data: Sent<P>,
  { onRead, ...options }: Options<ReplyTo<P>> = {},
): Reading<ReplyTo<P>> =>
  makeReading(async () => {
    const answer = await askService(path, ...([data, options] as Asked<P>));
    return answer.ok && answer.reply;
  }, onRead);
