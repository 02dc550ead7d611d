import type { Check } from '../checks';
import { isIdcard, stringLength } from '../text';
import { type Clean, clean } from '../ui/clean';

export type Column = `vCol${string}`;
/** What the camera has read, by its own names. */
export type ReadFields = Record<string, string>;

export interface CertificateField {
  label: string;
  column: Column;
  /** The camera's name for this field, or how to make the field's text from what the camera has read. */
  read: string | ((fields: ReadFields) => string);
  /** Its greatest length, as the services count; 200 when left out. */
  most?: number;
  /** Several lines. */
  long?: boolean;
  clean?: Clean;
  /** The user gets a keypad of digits; the camera may still fill in other characters. */
  digits?: boolean;
  /** How many characters the user can type; the camera may fill in more. */
  maxLength?: number;
  /** An ID card's number: its form is checked in place of its length. */
  identity?: boolean;
  /** Stands on the back. */
  back?: boolean;
  /** The field's name in the warnings that it is empty or too long, where that isn't the label. */
  names?: [empty: string, long: string];
}
/** A side to photograph. */
export interface Side {
  caption: string;
  /** The camera's name for this side. */
  scanType: string;
  /** The class under which the service files the picture. */
  kind: string;
  /** The camera's fields without which the side counts as not recognised. */
  needs: string[];
  back?: boolean;
}
export interface CertificateType {
  code: '01' | '06' | '07' | '08';
  title: string;
  sides: Side[];
  /** In the order of the screen, and of the checks. */
  fields: CertificateField[];
}

/** A day in eight digits. Cameras write it so, or as year, month and day with something between. */
function birthDay(text = ''): string {
  const [, year, month = '', day = ''] = /(\d{4})\D+(\d{1,2})\D+(\d{1,2})/.exec(text) ?? [];
  return year ? year + month.padStart(2, '0') + day.padStart(2, '0') : text;
}
const capitals = (text: string) => text.toUpperCase();
const bareCapitals = (text: string) => clean.bare(text).toUpperCase();
const certificateCapitals = (text: string) => clean.certificate(text).toUpperCase();
/** `vCol02` to `vCol13`. `vCol01` holds the certificate's type. */
const columns = Array.from({ length: 12 }, (_, at): Column => `vCol${String(at + 2).padStart(2, '0')}`);

export const certificateTypes: CertificateType[] = [
  {
    code: '01',
    title: '二代身份证',
    sides: [
      {
        caption: '上传身份证正面',
        scanType: '011',
        kind: 'ocrIdCard',
        needs: ['vcertificateNo'],
      },
      {
        caption: '上传身份证反面',
        scanType: '012',
        kind: 'ocrIdCard2',
        needs: ['vsigndept', 'dvalidDate'],
        back: true,
      },
    ],
    fields: [
      { label: '姓名', column: 'vCol02', read: 'vname' },
      { label: '性别', column: 'vCol03', read: 'vsex' },
      { label: '民族', column: 'vCol08', read: 'vnation' },
      {
        label: '出生',
        column: 'vCol04',
        read: ({ dbirthDate }) => birthDay(dbirthDate),
        most: 50,
        clean: clean.digits,
        maxLength: 8,
      },
      { label: '住址', column: 'vCol05', read: 'vaddress', long: true },
      {
        label: '身份证号',
        column: 'vCol06',
        read: 'vcertificateNo',
        clean: certificateCapitals,
        maxLength: 18,
        identity: true,
      },
      { label: '签发机关', column: 'vCol09', read: 'vsigndept', back: true },
      { label: '有效期限', column: 'vCol07', read: 'dvalidDate', most: 50, back: true },
    ],
  },
  {
    code: '06',
    title: '营业执照',
    sides: [{ caption: '上传营业执照', scanType: '08', kind: 'ocrBusinessCard', needs: ['sidNo'] }],
    fields: [
      { label: '编号', column: 'vCol06', read: 'sidNo', clean: bareCapitals },
      { label: '名称', column: 'vCol02', read: 'name' },
      { label: '住址', column: 'vCol05', read: 'address', long: true },
      { label: '法人代表姓名', column: 'vCol09', read: 'legalPerson' },
      { label: '公司类型', column: 'vCol03', read: 'type' },
      { label: '注册资本', column: 'vCol11', read: 'registeredCapital' },
      { label: '经营范围', column: 'vCol10', read: 'scope', most: 2000, long: true },
      { label: '成立日期', column: 'vCol04', read: 'establishmentDate', most: 50 },
      { label: '营业期限', column: 'vCol07', read: 'limit', most: 50 },
    ],
  },
  {
    code: '07',
    title: '驾驶证',
    sides: [{ caption: '上传驾驶证', scanType: '071', kind: 'ocrDriverCard', needs: ['cardNo'] }],
    fields: [
      { label: '姓名', column: 'vCol02', read: 'name' },
      { label: '性别', column: 'vCol03', read: 'sex' },
      { label: '国籍', column: 'vCol08', read: 'country' },
      { label: '出生', column: 'vCol04', read: 'birthDay', most: 50, digits: true, names: ['出生', '出生日期'] },
      { label: '住址', column: 'vCol05', read: 'address', long: true },
      // The last character of this number may be an X, which a keypad of digits lacks.
      { label: '证号', column: 'vCol06', read: 'cardNo', clean: bareCapitals },
      { label: '初次领证日期', column: 'vCol12', read: 'firstGetDate', most: 50 },
      { label: '准驾车型', column: 'vCol10', read: 'canDriveCarType', most: 2000, clean: capitals },
      {
        label: '有效期限',
        column: 'vCol07',
        read: ({ initDate = '', endDate = '' }) => (initDate || endDate ? `${initDate}至${endDate}` : ''),
        most: 50,
      },
    ],
  },
  {
    code: '08',
    title: '行驶证',
    sides: [{ caption: '上传行驶证', scanType: '02', kind: 'ocrTravelCard', needs: ['vehicleplate'] }],
    fields: [
      { label: '号牌号码', column: 'vCol06', read: 'vehicleplate', clean: bareCapitals },
      { label: '车辆类型', column: 'vCol03', read: 'vehicletype' },
      { label: '所有人', column: 'vCol02', read: 'owner' },
      { label: '住址', column: 'vCol05', read: 'address', long: true },
      { label: '品牌型号', column: 'vCol10', read: 'brandandtype', most: 2000, clean: capitals },
      { label: '发动机号', column: 'vCol11', read: 'engineno', clean: certificateCapitals, maxLength: 30 },
      { label: '使用性质', column: 'vCol08', read: 'usetype' },
      { label: '车辆识别代码', column: 'vCol09', read: 'vin', clean: certificateCapitals },
      { label: '注册登记日期', column: 'vCol04', read: 'regdate', most: 50, names: ['注册日期', '注册日期'] },
      { label: '发证日期', column: 'vCol12', read: 'awarddate', most: 50 },
    ],
  },
];

/** Finds a field whatever its capitals, since phones write the names differently. */
function anyCase(fields: ReadFields): ReadFields {
  const known = Object.fromEntries(Object.entries(fields).map(([name, value]) => [name.toLowerCase(), value]));
  return new Proxy(known, { get: (_, name) => known[String(name).toLowerCase()] });
}

/** What a side tells of the certificate; null when it was not recognised. `partly`: whatever could be read counts. */
export function readSide(
  type: CertificateType,
  side: Side,
  told: ReadFields,
  partly = false,
): Partial<Record<Column, string>> | null {
  const fields = anyCase(told);
  if (!partly && side.needs.some((need) => !fields[need])) return null;
  const filled = type.fields.filter(({ back }) => !back === !side.back);
  const found = Object.fromEntries(
    filled.map(({ column, read }) => [column, (typeof read === 'string' ? fields[read] : read(fields)) ?? '']),
  );
  return Object.values(found).some(Boolean) ? found : null;
}
/** What the camera has read, corrected as if the user had typed it. */
export const asTyped = ({ fields }: CertificateType, read: Partial<Record<Column, string>>) =>
  Object.fromEntries(
    fields
      .filter(({ column }) => column in read)
      .map((field) => {
        const text = read[field.column] ?? '';
        return [field.column, field.clean ? field.clean(text) : text];
      }),
  );

export const checksOf = ({ fields }: CertificateType, values: Record<Column, string>): Check[] =>
  fields.flatMap(({ label, column, most = 200, identity, names: [empty, long] = [label, label] }): Check[] => {
    const value = values[column]!;
    return [
      [!value, `${empty}不能为空`, label],
      identity
        ? [!isIdcard(value), '请输入正确的身份证号', label]
        : [stringLength(value) > most, `${long}过长，请重新输入`, label],
    ];
  });

/** All columns; those that a type doesn't use are empty texts. */
export const columnsOf = (values: Record<Column, string>): Record<Column, string> =>
  Object.fromEntries(columns.map((column) => [column, values[column] ?? '']));

/** @outside The service wants each value without its first single quote, double quote and comma. */
const plain = (text = '') => text.replace("'", '').replace('"', '').replace(',', '');
/** The record to store: each column with its present text, and as `…Old` the text that the camera had read. */
export const recordOf = (
  values: Record<Column, string>,
  read: Partial<Record<Column, string>>,
): Record<Column, string> => ({
  ...Object.fromEntries(columns.map((column) => [column, plain(values[column])])),
  ...Object.fromEntries(columns.map((column) => [`${column}Old`, plain(read[column])])),
});
