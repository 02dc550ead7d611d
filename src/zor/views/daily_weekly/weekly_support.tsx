/** What the office needs help with. */
import type { SectionContract } from '../../daily_weekly/contract';
import { sectionPage } from '../../daily_weekly/section_page';
import { weeklySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/weekly_support': SectionContract;
  }
}

sectionPage('zor/views/daily_weekly/weekly_support', weeklySections.support);
