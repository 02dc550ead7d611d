/** One choice for a dashboard, in a window over it: an entry of a list that it hands over, or a month. */
import { screen } from '../../../common/screen';
import { suiCalendar } from '../../../common/ui/calendar';
import { entriesOf } from '../../../common/ui/entries';
import { suiPopNew } from '../../../common/ui/list_pop';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { thisMonth } from '../../months';

/** A list of choices, just as its service sent it. */
type SentList<Field extends string> = readonly Partial<Record<Field, string>>[];
/** For each kind of choice, what is chosen now and the list to choose from; for a month, only the month. */
interface Given {
  areaType?: string;
  areaTypeList?: SentList<'ID' | 'VLONGTEXT'>;
  /** How far the list of offices was scrolled when it was last open. */
  areaOff?: string;
  dealer?: string;
  dealerList?: SentList<'VDICTCHILD' | 'VDICTCHILDNAME'>;
  pxType?: string;
  pxTypeList?: SentList<'CODE' | 'VALUE'>;
  finArea?: string;
  finList?: SentList<'ID' | 'NAME'>;
  curDate?: string;
}
declare module '../../../common/windows' {
  interface Screens {
    'bi/views/tool/all_select': { params: Given };
  }
}

interface Offer {
  title: string;
  list: SentList<string> | undefined;
  fields: readonly [code: string, text: string];
  /** Other windows may send a number. */
  chosen: string | number;
  /** Where the list opens; without it, at the chosen entry. */
  off?: string;
  answer: (code: string, text: string, off: string) => void;
}
/** If several kinds of choice have a value, the first one is offered. */
function offered(given: Given): Offer | undefined {
  const { areaType, dealer, pxType, finArea, areaOff } = given;
  if (areaType)
    return {
      title: '请选择商代处',
      list: given.areaTypeList,
      fields: ['ID', 'VLONGTEXT'],
      chosen: areaType,
      off: areaOff || '0',
      answer: (area, areaName, dataOff) => fireOpener('setAreaType', { area, areaName, dataOff }),
    };
  if (dealer)
    return {
      title: '请选择',
      list: given.dealerList,
      fields: ['VDICTCHILD', 'VDICTCHILDNAME'],
      chosen: dealer,
      answer: (dealer, dealerName) => fireOpener('setDealer', { dealer, dealerName }),
    };
  if (pxType)
    return {
      title: '请选择品系',
      list: given.pxTypeList,
      fields: ['CODE', 'VALUE'],
      chosen: pxType,
      answer: (px, pxName) => fireOpener('setPXType', { px, pxName }),
    };
  if (finArea)
    return {
      title: '请选择区域',
      list: given.finList,
      fields: ['ID', 'NAME'],
      chosen: finArea,
      answer: (id, name) => fireOpener('setFinArea', { id, name }),
    };
}

async function pickMonth(value: string) {
  const curDate = await suiCalendar({ kind: 'month', title: '请选择月份', value, max: thisMonth(), webview: true });
  if (curDate) fireOpener('setDate', { curDate });
}

screen('bi/views/tool/all_select', {
  initLoading() {
    const given = paramsOf('bi/views/tool/all_select');
    const offer = offered(given);
    if (offer) {
      // The list notes here how far it was scrolled, as it otherwise does on the row that opened it.
      const trigger = { dataset: { off: offer.off } };
      suiPopNew({
        title: offer.title,
        entries: entriesOf(offer.list, ...offer.fields),
        chosen: { code: String(offer.chosen) },
        trigger,
        isPage: true,
        callback: ({ code, text }) => offer.answer(code, text, trigger.dataset.off!),
      });
    } else if (given.curDate) pickMonth(given.curDate);
    // An empty window would lie over the page unseen and take all taps.
    else closeWindow();
  },
});
