import { signal } from '@preact/signals';
import { Card, Page, Row } from './pieces';
import { PullDown } from './pull_down';
import type { States } from './states';

const pulls = signal(0);
export default {
  'pull the page down': () => (
    <Page title="下拉刷新">
      <PullDown
        onPull={() => {
          pulls.value += 1;
        }}
      />
      <Card>
        <Row label="已刷新">{pulls.value} 次</Row>
      </Card>
    </Page>
  ),
} satisfies States;
