import type { States } from '../../../tools/gallery';
import { DraftStrip } from './draft';
import { Page } from './pieces';

const page = (onTake?: () => void, isSent?: boolean, isPartial?: boolean) => () => (
  <Page title="订单" top={<DraftStrip onTake={onTake} onDrop={() => {}} isSent={isSent} isPartial={isPartial} />}>
    {null}
  </Page>
);

export default {
  restored: page(),
  'restored, without what is not kept': page(undefined, false, true),
  'sent, perhaps not stored': page(undefined, true),
  offered: page(() => {}),
  'offered, perhaps stored': page(() => {}, true),
} satisfies States;
