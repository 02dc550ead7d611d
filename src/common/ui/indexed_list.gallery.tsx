import { IndexedList } from './indexed_list';
import { Entry, Page } from './pieces';
import type { States } from './states';
import { Tel } from './tel';

const people = (count: number) =>
  Array.from({ length: count }, (_, at) => ({
    letter: 'ABDHLWZ#'[at % 8]!,
    name: `${'安白邓黄李王张5'[at % 8]} ${at}`,
  }));
const show = (count: number) => () => (
  <Page title="服务站名称">
    <IndexedList
      of={people(count)}
      height={() => 84}
      row={({ name }) => (
        <Entry title={name}>
          <div class="facts">
            <Tel number="0531 8888 1234" />
          </div>
        </Entry>
      )}
    />
  </Page>
);

export default { 'a few': show(5), '2,000': show(2000) } satisfies States;
