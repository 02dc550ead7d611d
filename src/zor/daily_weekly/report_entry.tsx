import './reports.css';
import { signal } from '@preact/signals';
import { Save } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { call } from '../../common/requests';
import { DraftStrip, draftOf } from '../../common/ui/draft';
import { tellUser } from '../../common/ui/message_box';
import { IconButton, Page, Tabs } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import { ChildArea, tabHost } from '../../common/ui/tab_host';
import { fire, fireOpener } from '../../common/windows';
import type { EntryScreen, SectionNews, SectionScreen } from './contract';
import { partOf, pick, type Report, type Section } from './sections';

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
  fields: readonly string[];
  path: string;
  given: Report;
  locked: boolean;
  /** The day or the week that it is about. */
  about: string;
  /** What is known only when it is saved. */
  complete?: (report: Report) => Report;
}

/**
 * A report whose sections are windows of their own. To save it, the entry collects what they hold; sections that were
 * never opened count as they came.
 */
export function reportEntry<K extends string>(entry: EntryOf<K>) {
  const { id, kind, sections, fields, path, given, locked, about, complete = (report: Report) => report } = entry;
  const codes = Object.keys(sections) as K[];
  const windowOf = (code: K) => `zor/views/daily_weekly/${kind}_${code}` as SectionScreen;
  let report = pick(given, fields);
  let draft = draftOf<Report>(report.NORGAN, about);
  let typed = (!locked && draft.read()?.typed) || {};
  const restored = signal(Object.keys(typed).length > 0);
  /** Grows when the sections have to start anew. */
  let edition = 0;

  const params = (code: K) => () => ({
    amountType: {
      // The shares are only shown.
      detail_data: partOf({ ...given, ...report }, sections[code]),
      typed: partOf(typed, sections[code]),
      locked,
    },
  });
  const children = Object.fromEntries(codes.map((code) => [code, { screen: windowOf(code), params: params(code) }]));
  const tabs = tabHost<K>({ children: children as never, asOf: () => edition });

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
    if (news?.sendtype === 'typed') {
      typed = { ...typed, ...news.detail_data };
      draft.write(typed);
    } else if (news?.sendtype === 'back' && awaited.delete(news.pagetid)) {
      collected = { ...collected, ...news.detail_data };
      if (!awaited.size) return send();
    }
  }
  function send() {
    const sent = typed;
    const data = pick(complete({ ...report, ...typed, ...collected }), fields);
    return submit({
      post: (quiet) => call(path, { data }, quiet),
      saved({ data: written }) {
        if (Number(written?.Rows) !== 1) return tellUser('报告没有保存，请稍后再试！');
        const isNew = !report.ID && Number(written.ID) > 0;
        report = isNew ? { ...data, ID: written.ID } : data;
        // The sections stay open meanwhile: what was typed since is still to be sent.
        typed = Object.fromEntries(Object.entries(typed).filter(([name, value]) => value !== sent[name]));
        draft.write(typed);
        restored.value = false;
        phone.dialogs.toast('保存成功!');
        fireOpener('refreshPage', { amounmtType: { isNew: isNew ? 1 : 0, data: report } });
      },
    });
  }

  function discard() {
    typed = {};
    draft.write(typed);
    restored.value = false;
    edition++;
    tabs.show(tabs.active.peek() as K);
  }

  return {
    start: () => tabs.show(codes[0]!),
    /** It is about another week now, and so is what was typed. */
    move(other: string) {
      draft.write({});
      draft = draftOf(report.NORGAN, other);
      draft.write(typed);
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
            {restored.value && <DraftStrip onDrop={discard} />}
          </>
        }
      >
        <ChildArea of={tabs} />
      </Page>
    ),
  };
}
