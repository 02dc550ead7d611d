import { phone } from '../common/phone';
import type { Entry } from '../common/ui/entries';
import type { PickRequest } from '../common/ui/pick_window';
import { openEMPWindow } from '../common/windows';

const over = { transparent: true, slide: 0 };
export type ListRequest = PickRequest<'group_area' | 'header_salcompany' | 'group_week'>;

/** Lets the user choose an entry in a window over this one. The choice comes back as the event `setAmountType`. */
export const pickFrom = (selectType: ListRequest['selectType'], entries: readonly Entry[], value: string) =>
  openEMPWindow(
    'zor/views/tool/select',
    {
      amountType: {
        selectType,
        value,
        pageId: phone.windows.id,
        data: entries.map(({ code, text }) => ({ data_options: code, text })),
      },
    },
    over,
  );
/** The same for a day up to today, "yyyy-MM-dd"; the event is `setdate`. `type` 1 means a day, not a month. */
export const pickDay = (day: string) =>
  openEMPWindow('zor/views/tool/date', { amountType: { name: day, type: 1, pageId: phone.windows.id } }, over);
