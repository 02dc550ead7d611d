/** One choice of a list, in a window over the dashboard that asks for it. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { suiCalendar } from '../../../common/ui/calendar';
import { dictEntries, type Entry } from '../../../common/ui/entries';
import { suiPopNew } from '../../../common/ui/list_pop';
import { ErrorPop } from '../../../common/ui/message_box';
import { offerItems, type PickItem, usualLists } from '../../../common/ui/pick_window';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import type { BoardRequest } from '../../pickers';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/tool/select': { params: { amountType?: BoardRequest; dealer?: string | number; curDate?: string } };
  }
}

/** What can be chosen where the request brings no list. Dealers always come with the request. */
const own: Record<string, PickItem[]> = { ...usualLists, header_salcompany_all_normal_zy: [] };
/** @outside The same regions have other codes in `usualLists`. */
const regions: Entry[] = [
  { code: '01', text: '东部' },
  { code: '02', text: '西部' },
];

const offer = (entries: Entry[], chosen: string | number, callback: (entry: Entry) => void) =>
  suiPopNew({
    title: '请选择',
    entries,
    chosen: { code: String(chosen) },
    btn: '取消',
    isPage: true,
    callback,
  });

/**
 * @outside For an unknown list, or without a request, it offers the regions, the companies or a month, once the
 * companies have come.
 */
async function offerUsual() {
  const { amountType, dealer, curDate } = paramsOf('bi/views/tool/select');
  const failure = (message: string) => ErrorPop({ message, btn: ['确定'], callback: closeWindow });
  const companies = await call('/SysCommon/GetDictionaryByCode', { vDict: 'APPCOMPANY' }, { failure });
  if (!companies.ok) return;
  if (amountType)
    offer(regions, '', ({ code, text }) => fireOpener('setAmountType', { amountType: code, amountTypeName: text }));
  else if (dealer)
    offer(dictEntries(companies.reply.datalist ?? []), dealer, ({ code, text }) =>
      fireOpener('setDealer', { dealer: code, dealerName: text }),
    );
  else if (curDate) {
    const month = await suiCalendar({ kind: 'month', value: curDate, webview: true });
    if (month) fireOpener('setDate', { curDate: month });
  } else closeWindow();
}

screen('bi/views/tool/select', {
  settings: biSettings,
  initLoading() {
    const request = paramsOf('bi/views/tool/select').amountType;
    if (!request) return offerUsual();
    if (request.selectType in own) return offerItems(request, own);
    // An empty window would lie over the page unseen and take all taps.
    return request.selectType ? offerUsual() : closeWindow();
  },
});
