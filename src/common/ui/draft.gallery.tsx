import type { States } from '../../../tools/gallery';
import { DraftStrip } from './draft';
import { Page } from './pieces';

const page = (onTake?: () => void) => () => (
  <Page title="订单" top={<DraftStrip onTake={onTake} onDrop={() => {}} />}>
    {null}
  </Page>
);

export default { restored: page(), offered: page(() => {}) } satisfies States;
