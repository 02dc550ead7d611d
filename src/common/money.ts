const digits = '零壹贰叁肆伍陆柒捌玖';
const places: Record<string, number> = { 拾: 10, 佰: 100, 仟: 1000 };
/** The unit behind each group of four digits, from the right. */
const groupUnits = ['元', '万', '亿', '万'];
const capital = (digit: string) => digits.charAt(Number(digit));

/** An amount in yuan as financial documents write it: 1010 is 壹仟零壹拾元整. False when it is no amount. */
function _formatRMB(amount: number | string): string | false {
  const plain = /^0*(\d*)(?:\.(\d*?)0*)?$/;
  const text = String(amount).trim();
  // Other ways to write a number, such as "+5" or "1e3", are brought into the plain one.
  const found = plain.exec(text) ?? plain.exec(String(Number(text)));
  if (!found || text === '.') return false;
  const [, whole = '', decimals = ''] = found;
  return whole || decimals ? formatWhole(whole) + formatDecimals(decimals) : '零元整';
}

function formatWhole(whole: string): string {
  const groups = whole.match(/\d{1,4}(?=(?:\d{4})*$)/g) ?? [];
  return groups
    .map((group, at) => {
      const text = formatFour(group);
      const unit = groupUnits[groups.length - 1 - at] ?? '';
      return unit === '万' && text === '零' ? text : text + unit;
    })
    .join('')
    .replace(/零+/g, '零')
    .replace(/零(?=[亿万元])/g, '');
}
const formatFour = (group: string) =>
  [...group]
    .map((digit, at) => (digit === '0' ? '零' : capital(digit) + ['', '拾', '佰', '仟'][group.length - 1 - at]))
    .join('')
    .replace(/零+/g, '零');

/** What lies below a hundredth is dropped. */
const formatDecimals = ([tenth, hundredth]: string) =>
  !tenth ? '整' : `${capital(tenth)}角${hundredth ? `${capital(hundredth)}分` : ''}`;

/** Reads such a text back: 伍角 is ".5", 零元整 is "". False where the amount, written again, gives another text. */
function _parseRMB(text: string): string | false {
  if (!/^[零壹贰叁肆伍陆柒捌玖元万亿拾佰仟角分整]{2,}$/.test(text)) return false;
  // 万 is left out when its four digits are zeros; the pieces below need their place.
  const full = text.includes('万') ? text : text.replace('亿', '亿零万');
  const point = full.indexOf('元');
  const whole = full
    .slice(0, Math.max(point, 0))
    .split(/[万亿]/)
    .map(parseFour)
    .join('')
    .replace(/^0+/, '');
  const decimals = [...full.slice(point + 1)].map((sign) => digits.indexOf(sign)).filter((digit) => digit >= 0);
  const amount = whole + (decimals.length ? `.${decimals.join('')}` : '');
  return _formatRMB(amount) === text && amount;
}
const parseFour = (group: string) => {
  let value = 0;
  for (const [, digit = '', place = ''] of group.matchAll(/([零壹贰叁肆伍陆柒捌玖])([拾佰仟]?)/g))
    value += digits.indexOf(digit) * (places[place] ?? 1);
  return String(value).padStart(4, '0');
};

/** @outside Between amounts and their capital numerals, both ways. */
export const moneyConvert = () => ({ _formatRMB, _parseRMB });

/** An amount in yuan as it is read at a glance: "¥398,000", "¥1,250.50", "¥0". Nothing for no amount. */
export function amountText(amount: number | string | null | undefined): string {
  if (!/\d/.test(String(amount))) return '';
  const [whole = '', cents] = String(amount).split('.');
  return `¥${whole.replace(/\B(?=(\d{3})+$)/g, ',')}${cents ? `.${cents.padEnd(2, '0')}` : ''}`;
}
