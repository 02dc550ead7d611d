/** A week's marketing problems, and what was done about them. */
import type { SectionContract } from '../../daily_weekly/contract';
import { sectionPage } from '../../daily_weekly/section_page';
import { weeklySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/weekly_marketing': SectionContract;
  }
}

sectionPage('zor/views/daily_weekly/weekly_marketing', weeklySections.marketing);
