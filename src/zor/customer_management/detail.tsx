import type { ComponentChildren } from 'preact';
import { call } from '../../common/requests';
import { Page, Row } from '../../common/ui/pieces';
import { makeReading, Read } from '../../common/ui/reading';

/** What one page of a key account shows. */
export const makeDetail = <T extends object>(path: string, asked: object) =>
  makeReading<Partial<T>>(async () => {
    const answer = await call(path, asked);
    return answer.ok && (answer.reply.data ?? {});
  });

type Facts<T> = Record<string, (keyof T & string) | ((detail: Partial<T>) => ComponentChildren)>;
/** A tab with the facts of one record, each under its name. */
export function makeFactsTab<T extends Record<string, string>>(path: string, vKAID: string, facts: Facts<T>) {
  const reading = makeDetail<T>(path, { vKAID });
  return {
    initLoading: reading.load,
    view: () => (
      <Page>
        <Read of={reading}>
          {(detail) => (
            <section class="card">
              {Object.entries(facts).map(([name, fact]) => (
                <Row key={name} label={name}>
                  {(typeof fact === 'string' ? detail[fact] : fact(detail)) || '--'}
                </Row>
              ))}
            </section>
          )}
        </Read>
      </Page>
    ),
  };
}
