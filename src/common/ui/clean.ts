// U+2006 is the blank that the iPhone's Chinese keyboard leaves between syllables.
const noChinese = (text: string) => text.replace(/[\u4e00-\u9fa5\u2006]/g, '');

/** A rule for what a field may hold, and the keyboard that has just that. */
export type Clean = ((text: string) => string) & { keys?: 'numeric' | 'decimal' };
const number = (keys: Clean['keys'], rule: (text: string) => string): Clean => Object.assign(rule, { keys });

/** What a field may hold, for its `clean`: whatever else is typed or pasted goes. */
export const clean = {
  noChinese,
  /** Accounts, credit codes, part numbers. */
  noChineseCapitals: (text: string) => noChinese(text).toUpperCase(),
  /** Letters, digits and "_", in capitals: engine, order and plan numbers. */
  code: (text: string) => text.replace(/\W/g, '').toUpperCase(),
  /** The same and "|", in the case typed: numbers as certificates show them. */
  certificate: (text: string) => text.replace(/[^\w|]/g, ''),
  /** Only what is wrong at the end goes, so that a number can be corrected in its middle. */
  vin: (text: string) => text.replace(/\u2006|[^a-z\d]+$/gi, '').toUpperCase(),
  /** No line breaks. */
  paragraph: (text: string) => text.replace(/[\r\n]/g, ''),
  digits: number('numeric', (text) => text.replace(/\D/g, '')),
  /** A mobile number as books and messages write it, with blanks, signs or the country before it. */
  mobile: number('numeric', (text) =>
    text
      .replace(/\D/g, '')
      .replace(/^(?:00)?86(?=1)/, '')
      .slice(0, 11),
  ),
  /** A whole number. A point stays at its end, so that decimals typed behind it don't make it ten times as large. */
  whole: number('numeric', (text) => /^\d*\.?/.exec(text.replace(/[^\d.]/g, '').replace(/^\.+/, ''))![0]),
  /** At most 14 digits before the point and 2 behind it. */
  money: number('decimal', (text) => {
    const [whole = '', cents] = text
      .replace(/[^\d.]/g, '')
      .replace(/^\.|\.{2,}/g, '')
      .split('.');
    return whole.slice(0, 14) + (cents === undefined ? '' : `.${cents.slice(0, 2)}`);
  }),
  /** At most so many digits behind the point. */
  decimal: (places: number) =>
    number('decimal', (text) => {
      const [whole, ...behind] = text
        .replace(/[^\d.]/g, '')
        .replace(/^\.+/, '')
        .split('.');
      return behind.length ? `${whole}.${behind.join('').slice(0, places)}` : `${whole}`;
    }),
};
