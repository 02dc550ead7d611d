import type { States } from '../../../tools/gallery';
import { DraftStrip } from './draft';
import { Page } from './pieces';

const page = (onTake?: () => void, isSent?: boolean) => () => (
  <Page title="订单" top={<DraftStrip onTake={onTake} onDrop={() => {}} isSent={isSent} />}>
    {null}
  </Page>
);

export default {
  restored: page(),
  'sent, perhaps not stored': page(undefined, true),
  offered: page(() => {}),
  'offered, perhaps stored': page(() => {}, true),
} satisfies States;
