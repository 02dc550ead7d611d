/** What the office's manager mainly did on a day. */
import type { SectionContract } from '../../daily_weekly/contract';
import { sectionPage } from '../../daily_weekly/section_page';
import { dailySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/daily_work': SectionContract;
  }
}

sectionPage('zor/views/daily_weekly/daily_work', dailySections.work);
