interface Sorted {
  number: string;
  state: string;
}

/** How the customer-voice statistics sort the work orders; the codes lead back to the orders behind a figure. */
const levels = ['A', 'B', 'C'];
const sources = ['400 热线', '官方网站留言', '微信服务号', '经销商代报', '市场走访', '车联网主动回访'];
export const departmentNames = [
  '技术支持部',
  '配件计划部',
  '质量保证部',
  '销售公司客户关怀与满意度管理部',
  '服务网络部',
];
/** The order's place in the list of work orders, whose numbers are three apart. */
const turn = ({ number }: Sorted) => Math.floor(Number(number.slice(-4)) / 3);
export const sorts = {
  '02': { names: levels.map((level) => `${level}级`), at: (order: Sorted) => (turn(order) % 4) % 3 },
  '03': { names: sources, at: (order: Sorted) => (turn(order) * 7) % sources.length },
  '04': { names: departmentNames, at: (order: Sorted) => (turn(order) * 3) % departmentNames.length },
};
export const codeOf = (type: keyof typeof sorts, at: number) => (type === '02' ? levels[at]! : `0${at + 1}`);
export const hasFeedback = ({ state }: Sorted) => state === '03';

export function isBehind(order: Sorted, vSearchCode: string, vSearchItem: string): boolean {
  // Code "01" stands for all orders, "02" for those with feedback, any other for those without.
  if (vSearchItem === '01') return vSearchCode === '01' || hasFeedback(order) === (vSearchCode === '02');
  const type = vSearchItem as keyof typeof sorts;
  return !(type in sorts) || codeOf(type, sorts[type].at(order)) === vSearchCode;
}
