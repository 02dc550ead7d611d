import type { Report } from './services';

export type EntryScreen = `zor/views/daily_weekly/${'daily' | 'weekly'}_add`;
export type SectionScreen =
  | `zor/views/daily_weekly/daily_${'sales' | 'market' | 'work'}`
  | `zor/views/daily_weekly/weekly_${'work' | 'dynamics' | 'marketing' | 'support'}`;

/** What a section of a report and the entry around it tell each other. */
export interface SectionContract {
  params: {
    amountType: {
      /** The section's part of the report. */
      detail_data: Report;
      /** The report can only be read. */
      locked?: boolean;
    };
  };
  events: {
    /**
     * With "callback" as `sendtype`, the entry at `pagetid` asks for the section as it stands.
     * @outside The event spells the name in another way than the parameter above.
     */
    refreshPage: { amounmtType?: { sendtype?: string; pagetid?: string } };
  };
}
/** The answer of the section at `pagetid`, as a `refreshPage` of the entry. */
export interface SectionNews {
  sendtype: 'back';
  pagetid: string;
  detail_data: Report;
}
