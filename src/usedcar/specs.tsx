import './specs.css';
import { Card } from '../common/ui/pieces';

type Value = string | number | null | undefined;
/** What is known of a truck, side by side so that much of it is in sight. */
export const Specs = ({ title, of }: { title: string; of: Record<string, Value> }) => (
  <Card title={title}>
    <dl class="specs">
      {Object.entries(of).map(([name, value]) => (
        <div key={name}>
          <dt>{name}</dt>
          <dd>{value || '—'}</dd>
        </div>
      ))}
    </dl>
  </Card>
);
