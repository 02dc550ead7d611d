import type { Answers } from '../server';
import { answered } from './bills';
import { orders, type WorkOrder } from './orders';

/** How the customer-voice statistics sort the work orders; the codes lead back to the orders behind a figure. */
const levels = ['A', 'B', 'C'];
const sources = ['400 热线', '官方网站留言', '微信服务号', '经销商代报', '市场走访', '车联网主动回访'];
const departments = ['技术支持部', '配件计划部', '质量保证部', '销售公司客户关怀与满意度管理部', '服务网络部'];
const turn = ({ number }: WorkOrder) => Math.floor(Number(number.slice(-4)) / 3);
const sorts = {
  '02': { names: levels.map((level) => `${level}级`), at: (order: WorkOrder) => (turn(order) % 4) % 3 },
  '03': { names: sources, at: (order: WorkOrder) => (turn(order) * 7) % sources.length },
  '04': { names: departments, at: (order: WorkOrder) => (turn(order) * 3) % departments.length },
};
const codeOf = (type: keyof typeof sorts, at: number) => (type === '02' ? levels[at]! : `0${at + 1}`);
const hasFeedback = ({ state }: WorkOrder) => state === '03';

export function isBehind(order: WorkOrder, vSearchCode: string, vSearchItem: string): boolean {
  if (vSearchItem === '01') return vSearchCode === '01' || hasFeedback(order) === (vSearchCode === '02');
  const type = vSearchItem as keyof typeof sorts;
  return !(type in sorts) || codeOf(type, sorts[type].at(order)) === vSearchCode;
}

export default {
  crm: {
    '/BillTest/getVoiceEchartsList': ({ vBeginDate }) => {
      const [year, month] = vBeginDate.split('-').map(Number);
      const days = new Date(year, month, 0).getDate();
      const inMonth = orders.filter(({ called }) => called.getFullYear() === year && called.getMonth() + 1 === month);
      const weeks = [1, 8, 15, 22, 29].filter((first) => first <= days);
      const period = (from: number, to: number) => ({
        vBeginDate: `${vBeginDate}-${String(from).padStart(2, '0')}`,
        vEndDate: `${vBeginDate}-${String(to).padStart(2, '0')}`,
      });
      const states = weeks.flatMap((first) => {
        const last = Math.min(first + 6, days);
        const found = inMonth.filter(({ called }) => called.getDate() >= first && called.getDate() <= last);
        const done = found.filter(hasFeedback).length;
        const counts = { total: found.length, haveFeedback: done, noFeedback: found.length - done };
        return found.length
          ? { name: `${month}月${first}-${last}日`, ...counts, vType: '01', ...period(first, last) }
          : [];
      });
      const sorted = (vType: keyof typeof sorts) =>
        sorts[vType].names.flatMap((name, at) => {
          const nCount = inMonth.filter((order) => sorts[vType].at(order) === at).length;
          return nCount ? { name, nCount, vType, vCode: codeOf(vType, at), ...period(1, days) } : [];
        });
      return answered({
        vDataList: states,
        vDataList1: sorted('02'),
        vDataList2: sorted('03'),
        vDataList3: sorted('04'),
      });
    },
  },
} satisfies Answers;
