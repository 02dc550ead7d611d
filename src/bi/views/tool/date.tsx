/** A month for a dashboard, in a window over it. */
import { screen } from '../../../common/screen';
import { offerDate } from '../../../common/ui/pick_window';
import { paramsOf } from '../../../common/windows';

declare module '../../../common/windows' {
  interface Screens {
    /** @outside `name`: the month chosen so far, "yyyy-MM". */
    'bi/views/tool/date': { params: { amountType: { name: string; pageId: string } } };
  }
}

screen('bi/views/tool/date', {
  initLoading() {
    const { name = '', pageId = '' } = paramsOf('bi/views/tool/date').amountType ?? {};
    return offerDate('month', name, pageId);
  },
});
