import type { Report } from './services';

const folder = 'zor/views/daily_weekly';
export type EntryScreen = `${typeof folder}/${'daily' | 'weekly'}_add`;
export type SectionScreen =
  | `${typeof folder}/daily_${'sales' | 'market' | 'work'}`
  | `${typeof folder}/weekly_${'work' | 'dynamics' | 'marketing' | 'support'}`;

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
    /** The entry at `pagetid` asks for the section as it stands. */
    refreshPage: { amounmtType?: { sendtype?: string; pagetid?: string } };
  };
}
export interface SectionNews {
  sendtype: 'back';
  pagetid: string;
  detail_data: Report;
}
