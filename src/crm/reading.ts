import type { CallOptions, Reply } from '../common/requests';
import { makeReading, type Reading } from '../common/ui/reading';
import { askService } from './service';

interface Options<R> extends CallOptions {
  /** Runs on each reply that counts. */
  onRead?: (reply: R & Reply) => unknown;
}
/** A reply of the after-sales service that a screen opens with. */
export const readService = <R>(
  path: Parameters<typeof askService>[0],
  data: object,
  { onRead, ...options }: Options<R> = {},
): Reading<R & Reply> =>
  makeReading(async () => {
    const answer = await askService<R>(path, data, options);
    return answer.ok && answer.reply;
  }, onRead);
