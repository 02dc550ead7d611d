import { signal } from '@preact/signals';
import { panels } from './panels';
import { Button, Card, FieldRow, Page, Row } from './pieces';
import type { States } from './states';

const name = signal('王振东');
const tabs = [
  { key: 'who', name: '客户' },
  { key: 'truck', name: '意向车辆' },
] as const;
const [free, held] = [panels(tabs), panels(tabs, signal(true))];
const form = (parts: typeof free) => () => (
  <Page title="来店客户" top={<parts.Tabs />} foot={<Button onTap={() => parts.show('truck')}>下一步</Button>}>
    <parts.Parts>
      <Card>
        <FieldRow label="客户名称" required value={name} />
        <Row label="来访次数">首次</Row>
      </Card>
      <Card>
        <Row label="厂商">zu商用车</Row>
      </Card>
    </parts.Parts>
  </Page>
);

export default {
  panels: form(free),
  'panels, held at the first': form(held),
} satisfies States;
