import type { Step } from '../../common/ui/timeline';
import type { Reply } from './services';

const kinds: Record<string, { name: string; facts: Record<string, keyof Reply> }> = {
  1: {
    name: '来电记录',
    facts: {
      服务目录: 'serviceCatalog',
      接听人: 'answerPeople',
      来电内容: 'callTheContent',
      处理经过: 'processingAfter',
    },
  },
  2: {
    name: '回复记录',
    facts: { 回复单位: 'vReplyDept', 回复人: 'vOprt', 反馈状态: 'vFeedStatusName', 回复内容: 'vReplyContext' },
  },
  3: { name: '回访记录', facts: { 回访结果: 'vReviewResults', 处理意见: 'vSuggestion' } },
};
function stepOf(reply: Reply): Step {
  const { name, facts = {} } = kinds[reply.IsLightalk ?? ''] ?? {};
  return {
    name,
    time: reply.vReplyDate,
    facts: Object.entries(facts).map(([label, field]) => [label, reply[field] ?? '']),
  };
}

/** What happened, day by day. Days and entries keep the order in which they came. */
export function daysOf(replies: readonly Reply[]): { day: string; steps: Step[] }[] {
  const days = new Map<string, Step[]>();
  for (const reply of replies) {
    const day = (reply.vGroupDate ?? '').slice(0, 10);
    days.set(day, [...(days.get(day) ?? []), stepOf(reply)]);
  }
  return [...days].map(([day, steps]) => ({ day: day.slice(5), steps }));
}
