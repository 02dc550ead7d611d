/** The offices' marketing problems, and what they did about them. */
import type { ReviewContract } from '../../daily_weekly/review';
import { weeklyReviewList } from '../../daily_weekly/review_list';
import { weeklySections } from '../../daily_weekly/sections';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_weekly_marketing': ReviewContract;
  }
}

weeklyReviewList('zor/views/daily_weekly/work_weekly_marketing', weeklySections.marketing);
