import type { ComponentChildren } from 'preact';
import type { Answer } from '../../common/requests';
import { Card, LongRow, Page, Row } from '../../common/ui/pieces';
import { makeReading, Read } from '../../common/ui/reading';

/** What one page of a key account shows. */
export const makeDetail = <T extends object>(ask: () => Promise<Answer<{ data?: T }>>) =>
  makeReading(async () => {
    const answer = await ask();
    return answer.ok && (answer.reply.data ?? ({} as T));
  });

type Facts<T> = Record<string, (keyof T & string) | ((detail: T) => ComponentChildren)>;
/** A tab with the facts of one record, each under its name. */
export function makeFactsTab<T extends Record<string, string | undefined>>(
  ask: () => Promise<Answer<{ data?: T }>>,
  facts: Facts<T>,
) {
  const reading = makeDetail(ask);
  return {
    initLoading: reading.load,
    view: () => (
      <Page>
        <Read of={reading}>
          {(detail) => (
            <Card>
              {Object.entries(facts).map(([name, fact]) => {
                const value = (typeof fact === 'string' ? detail[fact] : fact(detail)) || '--';
                const isParagraph = typeof value === 'string' && value.length > 40;
                return isParagraph ? (
                  <LongRow key={name} label={name}>
                    {value}
                  </LongRow>
                ) : (
                  <Row key={name} label={name}>
                    {value}
                  </Row>
                );
              })}
            </Card>
          )}
        </Read>
      </Page>
    ),
  };
}
