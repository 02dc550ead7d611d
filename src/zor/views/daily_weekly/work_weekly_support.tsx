/** What the offices need help with. */
import type { ReviewContract } from '../../daily_weekly/review';
import { weeklyReviewList } from '../../daily_weekly/review_list';
import { weeklySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_weekly_support': ReviewContract;
  }
}

weeklyReviewList('zor/views/daily_weekly/work_weekly_support', weeklySections.support);
