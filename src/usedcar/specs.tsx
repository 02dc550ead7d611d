import './specs.css';
import { stringLength } from '../common/text';
import { Card, Code } from '../common/ui/pieces';

/** A longer value does not fit into half a line on a phone. */
const most = 16;
/** What is known of a truck, side by side so that much of it is in sight. */
export const Specs = ({ title, of }: { title: string; of: Record<string, string | undefined> }) => (
  <Card title={title}>
    <dl class="specs">
      {Object.entries(of).map(([name, value]) => (
        <div key={name} class={stringLength(value ?? '') > most ? 'is-wide' : ''}>
          <dt>{name}</dt>
          <dd>
            <Code>{value || '—'}</Code>
          </dd>
        </div>
      ))}
    </dl>
  </Card>
);
