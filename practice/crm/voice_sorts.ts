interface Sorted {
  number: string;
  state: string;
}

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
const placeOf = ({ number }: Sorted) => Math.floor(Number(number.slice(-4)) / 3);
/**
 * The customer-voice statistics sort the work orders by level ("02"), source ("03") and department ("04"): the names of
 * the groups, and the group that an order belongs to.
 */
export const sorts = {
  // Two of every four orders are of the first level.
  '02': { names: levels.map((level) => `${level}级`), groupOf: (order: Sorted) => (placeOf(order) % 4) % 3 },
  '03': { names: sources, groupOf: (order: Sorted) => placeOf(order) % sources.length },
  // The factor only mixes the departments among the orders.
  '04': { names: departmentNames, groupOf: (order: Sorted) => (placeOf(order) * 3) % departmentNames.length },
};
/** The code of a group, with which the phone asks for the orders behind its figure. */
export const codeOf = (type: keyof typeof sorts, at: number) => (type === '02' ? levels[at]! : `0${at + 1}`);
/** An order counts as answered once it is finished. */
export const hasFeedback = ({ state }: Sorted) => state === '03';

/** Whether an order is among those that a figure of the statistics has counted. */
export function isBehind(order: Sorted, vSearchCode: string, vSearchItem: string): boolean {
  // Item "01" counts the feedback. There, code "01" stands for all orders, "02" for those with feedback, any other for
  // those without.
  if (vSearchItem === '01') return vSearchCode === '01' || hasFeedback(order) === (vSearchCode === '02');
  // An item that the statistics don't have leaves out no order.
  const type = vSearchItem as keyof typeof sorts;
  return !(type in sorts) || codeOf(type, sorts[type].groupOf(order)) === vSearchCode;
}
