/** A day's sales and service figures; the repairs out of warranty are entered by hand. */
import type { SectionContract } from '../../daily_weekly/contract';
import { countRepairs } from '../../daily_weekly/records';
import { sectionPage } from '../../daily_weekly/section_page';
import { dailySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/daily_sales': SectionContract;
  }
}

sectionPage('zor/views/daily_weekly/daily_sales', dailySections.sales, countRepairs);
