import './reports.css';
import { batch, effect, signal } from '@preact/signals';
import { Save } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { type CallOptions, call } from '../../common/requests';
import { asReceived } from '../../common/services';
import { formDraft } from '../../common/ui/draft';
import { IconButton, Page, Tabs } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import { ChildArea, tabHost } from '../../common/ui/tab_host';
import { fire, fireOpener } from '../../common/windows';
import type { EntryScreen, SectionNews, SectionScreen } from './contract';
import { fieldsOf, partOf, pick, type Section } from './sections';
import type { Report, ReportName, ReportRow } from './services';

export interface EntryEvents {
  refreshPage: { amounmtType?: SectionNews };
}
/** What a list hears after a save. */
export interface SavedReport {
  isNew: 0 | 1;
  data: Report;
}

interface EntryOf<K extends string> {
  id: EntryScreen;
  /** The addresses of the sections begin so. */
  kind: 'daily' | 'weekly';
  sections: Record<K, Section>;
  /** The fields that the service wants, in its order. */
  fields: readonly ReportName[];
  path: '/DailyWeekly/SaveDailyData' | '/DailyWeekly/SaveWeeklyData';
  given: Report;
  locked: boolean;
  /** The day or the week that it is about. */
  about: string;
  /** Asks for what the office has reported for the same day or week: false when there is nothing. */
  find: (report: Report, options?: CallOptions) => Promise<ReportRow | false | undefined>;
  /** What is known only when it is saved. */
  complete?: (report: Report) => Report;
}

/** A count that nobody has entered may come back as 0. */
const textOf = (value: unknown) => String(value ?? '').replace(/^0$/, '');

/**
 * A report whose sections are windows of their own. To save it, the entry collects what they hold; sections that were
 * never opened count as they came.
 */
export function reportEntry<K extends string>(entry: EntryOf<K>) {
  const { id, kind, sections, fields: names, path, given, locked, find } = entry;
  const { complete = (report: Report) => report } = entry;
  const codes = Object.keys(sections) as K[];
  const windowOf = (code: K) => `zor/views/daily_weekly/${kind}_${code}` as SectionScreen;
  /** As its service has it. */
  let report = given;

  /** What the office fills in by itself. */
  const entered = codes.flatMap((code) => fieldsOf(sections[code]).filter(({ kind }) => kind !== 'figure'));
  const fields = Object.fromEntries(entered.map(({ name }) => [name, signal(String(report[name] ?? ''))]));
  const draft = formDraft(fields);
  let { about } = entry;
  const place = () => `${report.NORGAN}.${about}`;
  const now = (): Report => ({ ...report, ...draft.typed() });

  const params = (code: K) => () => ({
    amountType: {
      detail_data: partOf(report, sections[code]),
      typed: partOf(draft.typed(), sections[code]),
      locked,
    },
  });
  const children = Object.fromEntries(codes.map((code) => [code, { screen: windowOf(code), params: params(code) }]));
  const tabs = tabHost<K>({ children: children as never, asOf: (code) => partOf(now(), sections[code]) });
  /** The section in front starts anew when it shows something else than the report. */
  const follow = () => {
    const front = tabs.active.peek();
    if (front) tabs.show(front);
  };
  effect(() => {
    for (const field of Object.values(fields)) field.value;
    follow();
  });

  function start() {
    if (!locked) draft.start(place(), String(report.DTSTAMP ?? ''));
    tabs.show(codes[0]!);
  }
  async function reread() {
    const found = await find(complete(report));
    if (!found) return;
    report = { ...report, ...asReceived(found) };
    batch(() => {
      for (const [name, field] of Object.entries(fields)) field.value = found[name as ReportName] ?? '';
      draft.start(place(), found.DTSTAMP);
    });
    follow();
  }

  /** Who has not answered yet, and what the others said. */
  let awaited = new Set<string>();
  let collected: Report = {};
  function save() {
    const open = phone.windows.list();
    awaited = new Set(codes.map(windowOf).filter((window) => open.includes(window)));
    collected = {};
    for (const window of awaited)
      fire(window as SectionScreen, 'refreshPage', { amounmtType: { sendtype: 'callback', pagetid: id } });
  }
  function refreshPage({ amounmtType: news }: EntryEvents['refreshPage']) {
    if (news?.sendtype === 'typed')
      batch(() => {
        for (const [name, text] of Object.entries(news.detail_data))
          if (fields[name]) fields[name].value = String(text);
        // It shows that already.
        tabs.confirm();
      });
    else if (news?.sendtype === 'back' && awaited.delete(news.pagetid)) {
      collected = { ...collected, ...news.detail_data };
      if (!awaited.size) return send();
    }
  }
  function send() {
    const data = pick(complete({ ...now(), ...collected }), names);
    let isNew: 0 | 1 = 0;
    return submit({
      draft,
      post: (quiet) => call(path, { data }, quiet),
      needs: ({ data }) => Number(data?.Rows) === 1,
      async look(quiet) {
        const found = await find(data, quiet);
        if (!found) return found;
        // Whoever wrote it: there is one for each day and week, so the next save changes it.
        report = { ...report, ID: found.ID, DTSTAMP: found.DTSTAMP };
        const isThis = entered.every(({ name }) => textOf(found[name]) === textOf(data[name]));
        return isThis && { data: { Rows: '1', ID: found.ID } };
      },
      reread,
      saved({ data: written }) {
        isNew = !Number(data.ID) && Number(written?.ID) ? 1 : 0;
        report = { ...report, ...data, ...(isNew && { ID: written?.ID }) };
        tabs.confirm();
      },
      changed: () => fireOpener('refreshPage', { amounmtType: { isNew, data: pick(report, names) } }),
      done: '保存成功!',
      show: 'toast',
      refusal: 'box',
    });
  }

  return {
    start,
    /** It is about another week now, and so is what was typed. */
    move(other: string) {
      about = other;
      draft.rename(place());
    },
    on: { refreshPage },
    view: (title: string, head?: ComponentChildren) => (
      <Page
        title={title}
        right={<IconButton icon={Save} label="保存" onTap={save} disabled={locked} />}
        top={
          <>
            {head}
            <Tabs
              active={tabs.active.value || codes[0]!}
              onChoose={tabs.show}
              tabs={codes.map((key) => ({ key, name: sections[key].name }))}
            />
            {draft.strip()}
          </>
        }
      >
        <ChildArea of={tabs} />
      </Page>
    ),
  };
}
