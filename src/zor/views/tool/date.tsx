/** A day or a month, in a window over the screen that asks for it. */
import { screen } from '../../../common/screen';
import { offerDate } from '../../../common/ui/pick_window';
import { paramsOf } from '../../../common/windows';

declare module '../../../common/windows' {
  interface Screens {
    /** @outside `name`: the date to mark. `type`: 2 for a month. */
    'zor/views/tool/date': { params: { amountType: { name: string; type?: number; pageId: string } } };
  }
}

screen('zor/views/tool/date', {
  initLoading() {
    const { name = '', type, pageId = '' } = paramsOf('zor/views/tool/date').amountType ?? {};
    return offerDate(Number(type) === 2 ? 'month' : 'day', name, pageId);
  },
});
