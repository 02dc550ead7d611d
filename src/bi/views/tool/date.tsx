/** A month for the screens of the product lines, in a window over them. */
import { screen } from '../../../common/screen';
import { offerDate } from '../../../common/ui/pick_window';
import { paramsOf } from '../../../common/windows';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/tool/date': { params: { amountType: { name: string; pageId: string } } };
  }
}

screen('bi/views/tool/date', {
  initLoading() {
    const { name = '', pageId = '' } = paramsOf('bi/views/tool/date').amountType ?? {};
    return offerDate('month', name, pageId);
  },
});
