import { type Signal, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { dayText, parseDate } from '../../common/dates';
import { phone } from '../../common/phone';
import type { ShowFailure } from '../../common/requests';
import { screen } from '../../common/screen';
import { suiCalendar } from '../../common/ui/calendar';
import { pickOne } from '../../common/ui/list_pop';
import { closeWindow, fireOpener } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import { Board } from '../board';
import type { Sales } from '../measures';
import { Answered, question } from '../question';
import type { Plant, Row } from './services';

/** What the older dashboard's screens are about: one plant on one day. They share the choice. */

export const count = (row: Row | undefined, field: string) => row?.[field] || 0;
/** What a plant has sold on the day and in the month, and the month's plan. */
export const salesOf = (totals: Row | undefined, sales: Sales) =>
  ['AMOUNTDAY', 'AMOUNTMONTH', 'PLANMONTH'].map((field) => count(totals, sales + field));

/** The names by which the service knows the plants. "zu" is one of them too. */
const plants = ['澜溪', '北屿', '岚川', '杉岗', '溪坪', 'zu'].map((name) => ({ code: name, text: name }));
const plant = signal(plants[0]!);
/** "yyyy-MM-dd". @outside Until it is known, the page shows "00-00". */
const day = signal('');
export const plantAsked = () => ({ base: plant.peek().code, day: day.peek().replaceAll('-', '') });

const figures = question('/Service/GetMainPageData');
/**
 * Whether the user has chosen another plant or day, here or on a screen opened from here: the screen that opened this
 * one then has to show it too.
 */
let changed = false;

interface PlantScreen {
  events: { refresh_event: undefined };
}
declare module '../../common/windows' {
  interface Screens {
    'bi/views/Home/home_sales_overview': PlantScreen;
    'bi/views/Home/home_sales_detail': PlantScreen & { params: { tabName: string } };
    'bi/views/Home/home_sales_focuscar': PlantScreen & { params: { PDTSERIES: string; STD_AAK: string } };
  }
}
type PlantScreenId = `bi/views/Home/home_sales_${'overview' | 'detail' | 'focuscar'}`;

/** How the screen in view tells that the figures couldn't be loaded. */
let failure: ShowFailure;

function query() {
  phone.store.set('selectedDate', day.peek());
  phone.store.set('selectedCity', plant.peek().code);
  phone.store.set('selectedCityName', plant.peek().text);
  const asked = plantAsked();
  return figures.ask({ location: asked.base, day: asked.day }, { failure });
}
export function load() {
  const [date, code, text] = ['selectedDate', 'selectedCity', 'selectedCityName'].map((key) => phone.store.get(key));
  day.value = date && parseDate(date) ? date : dayText();
  plant.value = code && text ? { code, text } : plants[0]!;
  return query();
}
function take<T>(chosen: Signal<T>, choice: T | null) {
  if (!choice) return;
  chosen.value = choice;
  changed = true;
  query();
}
const chooseDay = async () =>
  take(day, await suiCalendar({ title: '日期', value: day.peek(), min: '2014-01-01', max: dayText() }));
const choosePlant = async () => take(plant, await pickOne({ title: '基地', entries: plants, chosen: plant.peek() }));

function leave() {
  if (changed) fireOpener('refresh_event');
  closeWindow();
}

interface PlantBoardProps {
  title: string;
  top?: ComponentChildren;
  right?: ComponentChildren;
  foot?: ComponentChildren;
  children: (figures: Plant) => ComponentChildren;
}
export const PlantBoard = ({ title, children, ...rest }: PlantBoardProps) => (
  <Board
    {...rest}
    title={`${title} - (${plant.value.text})`}
    onTitle={choosePlant}
    choices={[{ name: '日期', value: day.value.slice(5) || '00-00', onTap: chooseDay }]}
    onBack={leave}
  >
    <Answered of={figures}>{children}</Answered>
  </Board>
);

export function plantScreen(id: PlantScreenId, view: () => ComponentChildren, onFailure: ShowFailure = 'toast') {
  failure = onFailure;
  phone.windows.onBack(leave);
  screen(id, {
    settings: biSettings,
    initLoading: load,
    on: {
      refresh_event() {
        changed = true;
        // @outside The screen that opened this one hears of it at once, and again when this one closes.
        fireOpener('refresh_event');
        load();
      },
    },
    view,
  });
}
