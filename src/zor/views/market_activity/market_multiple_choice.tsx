/** The things that an activity's money may have gone into, to be ticked for its expenses. */
import '../../market_activity/market_activity.css';
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { fromDictionary } from '../../../common/ui/entries';
import { FilterPage } from '../../../common/ui/filter_page';
import { Card, Empty } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import type { CostItem } from '../../market_activity/expenses';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/market_activity/market_multiple_choice': {
      params: {
        dataList: CostItem[];
        /** @outside */
        VBILLNO: string;
      };
    };
  }
}

const { dataList = [] } = paramsOf('zor/views/market_activity/market_multiple_choice');
/** What was chosen before, with its figures. @outside A reset forgets the figures too. */
let oldList = dataList;
/**
 * Codes of entries, and whether they are ticked. @outside The answer keeps their order: the dictionary's if something was
 * chosen before, else that of the taps.
 */
const seleceList = signal<ReadonlyMap<string, boolean>>(new Map());
const entries = makeReading(fromDictionary('COSTBREAKDOWN', undefined, 'silent'), (all) => {
  if (oldList.length)
    seleceList.value = new Map(all.map(({ code }) => [code, oldList.some(({ VITEM }) => VITEM === code)] as const));
});

function checkItem(code: string) {
  seleceList.value = new Map(seleceList.peek()).set(code, !seleceList.peek().get(code));
}
function reset() {
  oldList = [];
  seleceList.value = new Map();
}
const chosen = (code: string): CostItem => {
  const { VITEMNAME, NPRICE, NQTY, NAMT } = oldList.find(({ VITEM }) => VITEM === code) ?? {};
  const name = VITEMNAME ?? entries.data.peek()!.find((entry) => entry.code === code)!.text;
  return { VITEM: code, VITEMNAME: name, NPRICE: NPRICE ?? '', NQTY: NQTY ?? '', NAMT, checked: true };
};
function submitInfo() {
  // @outside Whoever has unticked everything again has chosen too: nothing.
  if (!seleceList.peek().size) return phone.dialogs.toast('请选择费用项目！');
  const priceList = [...seleceList.peek()].flatMap(([code, isTicked]) => (isTicked ? chosen(code) : []));
  fire('zor/views/market_activity/market_event_tickets', 'setPriceList', { priceList });
  closeWindow();
}

screen('zor/views/market_activity/market_multiple_choice', {
  settings: zorSettings,
  initLoading: entries.load,
  view: () => (
    <FilterPage title="费用项目" onReset={reset} onConfirm={submitInfo}>
      <Read of={entries}>
        {(all) =>
          all.length ? (
            <Card>
              {all.map(({ code, text }) => (
                <label key={code} class="row choice">
                  <span>{text}</span>
                  <input type="checkbox" checked={!!seleceList.value.get(code)} onChange={() => checkItem(code)} />
                </label>
              ))}
            </Card>
          ) : (
            <Empty />
          )
        }
      </Read>
    </FilterPage>
  ),
});
