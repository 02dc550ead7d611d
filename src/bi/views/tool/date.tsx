/** A month for the screens of the product lines, in a window over them. */
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { pickDate } from '../../../common/widgets/calendar';
import { paramsOf } from '../../../common/windows';
import { GetNewFormatDate } from '../../group/dates';
import type { Picked } from '../../pickers';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/tool/date': { params: { amountType: { name: string; pageId: string } } };
  }
}

screen('bi/views/tool/date', {
  async initLoading() {
    const { name: value = '', pageId = '' } = paramsOf('bi/views/tool/date').amountType ?? {};
    const max = GetNewFormatDate('YYYY-MM-dd');
    const month = await pickDate({ kind: 'month', title: '请选择月份', value, max, webview: true });
    if (!month) return;
    const amountType = month.replace('-', '');
    const answer: Picked['setdate'] = { amountType, amountTypeName: month, amounttypeDate: `${amountType}01` };
    phone.windows.fire(pageId, 'setdate', answer);
  },
});
