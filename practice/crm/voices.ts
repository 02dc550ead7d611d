import { dFormat } from '../../src/common/dates';
import type { Answers } from '../server';
import { answered } from './bills';
import { inDays, orders } from './orders';
import { codeOf, hasFeedback, sorts } from './voice_sorts';

export default {
  crm: {
    '/BillTest/getVoiceEchartsList': ({ vBeginDate }) => {
      const [year = 0, month = 0] = vBeginDate.split('-').map(Number);
      const days = new Date(year, month, 0).getDate();
      const inMonth = orders.filter((order) => inDays(order, vBeginDate, vBeginDate));
      const weeks = [1, 8, 15, 22, 29].filter((first) => first <= days);
      const period = (from: number, to: number) => ({
        vBeginDate: `${vBeginDate}-${dFormat(from)}`,
        vEndDate: `${vBeginDate}-${dFormat(to)}`,
      });
      const feedback = weeks.flatMap((first) => {
        const last = Math.min(first + 6, days);
        const week = period(first, last);
        const found = inMonth.filter((order) => inDays(order, week.vBeginDate, week.vEndDate));
        const done = found.filter(hasFeedback).length;
        const counts = { total: found.length, haveFeedback: done, noFeedback: found.length - done };
        return found.length ? { name: `${month}月${first}-${last}日`, ...counts, vType: '01', ...week } : [];
      });
      const sorted = (vType: keyof typeof sorts) =>
        sorts[vType].names.flatMap((name, at) => {
          const nCount = inMonth.filter((order) => sorts[vType].groupOf(order) === at).length;
          return nCount ? { name, nCount, vType, vCode: codeOf(vType, at), ...period(1, days) } : [];
        });
      return answered({
        vDataList: feedback,
        vDataList1: sorted('02'),
        vDataList2: sorted('03'),
        vDataList3: sorted('04'),
      });
    },
  },
} satisfies Answers;
