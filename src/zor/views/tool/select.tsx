/** One choice of a list, in a window over the screen that asks for it. */
import { screen } from '../../../common/screen';
import { offerItems, type PickItem, usualLists } from '../../../common/ui/pick_window';
import { closeWindow, paramsOf } from '../../../common/windows';
import type { ListRequest } from '../../pickers';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tool/select': { params: { amountType: ListRequest } };
  }
}

/** @outside The entries for a screen that names a list and sends none of its own. */
const own: Record<ListRequest['selectType'], PickItem[]> = {
  ...usualLists,
  group_week: ['20190708', '20190715', '20190722', '20190729'].map((data_options, at) => ({
    data_options,
    text: `07月第${at + 1}周`,
  })),
};

screen('zor/views/tool/select', {
  initLoading() {
    const request = paramsOf('zor/views/tool/select').amountType;
    if (request && request.selectType in own) offerItems(request, own);
    // With nothing to choose, the window would be invisible, and still catch every tap.
    else closeWindow();
  },
});
