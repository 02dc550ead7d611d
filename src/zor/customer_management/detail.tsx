import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { call } from '../../common/requests';
import { Failed, Page, Row, Waiting } from '../../common/ui/pieces';

/** Something that a page reads once, and shows. */
export function makeDetail<T extends object>(path: string, asked: object) {
  const detail = signal<Partial<T> | undefined>(undefined);
  const failed = signal(false);
  async function load() {
    failed.value = false;
    const answer = await call(path, asked);
    if (answer.ok) detail.value = answer.reply.data ?? {};
    else failed.value = true;
  }
  return {
    detail,
    load,
    /** What stands there as long as there is nothing to show. */
    Instead: () => (failed.value ? <Failed onRetry={load} /> : detail.value ? null : <Waiting />),
  };
}

type Facts<T> = Record<string, (keyof T & string) | ((detail: Partial<T>) => ComponentChildren)>;
/** A tab with the facts of one record, each under its name. */
export function makeFactsTab<T extends Record<string, string>>(path: string, vKAID: string, facts: Facts<T>) {
  const { detail, load, Instead } = makeDetail<T>(path, { vKAID });
  const shown = (fact: Facts<T>[string]) => (typeof fact === 'string' ? detail.value![fact] : fact(detail.value!));
  return {
    initLoading: load,
    view: () => (
      <Page>
        <Instead />
        {detail.value && (
          <section class="card">
            {Object.entries(facts).map(([name, fact]) => (
              <Row key={name} label={name}>
                {shown(fact) || '--'}
              </Row>
            ))}
          </section>
        )}
      </Page>
    ),
  };
}
