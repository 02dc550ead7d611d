import { signal } from '@preact/signals';
import { Card, Page, Row } from './pieces';
import { Stars } from './stars';
import type { States } from './states';

const rating = signal(3);

export default {
  stars: () => (
    <Page title="评分">
      <Card title="服务评价">
        <Row label="讲解">
          <Stars of={5} lit={4} label="讲解" />
        </Row>
        <Row label="舒适性">
          <Stars
            of={4}
            lit={rating.value}
            label="舒适性"
            onRate={(star) => {
              rating.value = star;
            }}
          />
        </Row>
      </Card>
    </Page>
  ),
} satisfies States;
