import type { Report, ReportName } from './services';

export interface ReportField {
  name: ReportName;
  label: string;
  /** `figure`: the service fills it in. `count` and `text`: the reporting office does. */
  kind: 'figure' | 'count' | 'text';
  /** The field with its share in per cent. */
  share?: ReportName;
}
interface Group {
  title: string;
  /** Either all fields are texts, or none is: a card shows them in one way. */
  fields: readonly ReportField[];
}
/** What one tab of a report shows. */
export interface Section {
  name: string;
  groups: readonly Group[];
}

const figure = (name: ReportName, label: string, share?: ReportName): ReportField => ({
  name,
  label,
  kind: 'figure',
  share,
});
const text = (name: ReportName, label: string): ReportField => ({ name, label, kind: 'text' });

export const dailySections = {
  sales: {
    name: '销售服务',
    groups: [
      {
        title: '维修服务',
        fields: [
          { name: 'NSVCDAYOUT', label: '保外当日', kind: 'count' },
          figure('NSVCMONTHOUT', '保外当月'),
          figure('NSVCDAYIN', '保内当日'),
          figure('NSVCMONTHIN', '保内当月'),
          figure('NHELPOUT', '外出救援当日'),
          figure('NHELPOUTMONTH', '外出救援当月'),
        ],
      },
      { title: '集客', fields: [figure('NJKDAY', '当日'), figure('NJKMONTH', '当月')] },
      {
        title: '订单',
        fields: [figure('NORDDAY', '当日'), figure('NORDMONTH', '当月'), figure('NNOPAY', '未交付')],
      },
      {
        title: '厂家库存',
        fields: [figure('NINVFACTORY', '小计'), figure('NINVFACTORYOUT', '超期', 'CJCQB')],
      },
      {
        title: '买断库存',
        fields: [
          figure('NINVBUYOUT', '小计'),
          figure('NINVAGE3', '超3个月', 'MD3B'),
          figure('NINVAGE6', '超6个月', 'MD6B'),
        ],
      },
      { title: '委托改装', fields: [figure('NREFORMFACTORY', '厂家车辆'), figure('NREFORMBUYOUT', '买断车辆')] },
    ],
  },
  market: {
    name: '市场活动',
    groups: [
      {
        title: '公司活动',
        fields: [
          text('VACTIVITYTHEMECOMPANY', '活动主题'),
          text('VACTIVITYPLACECOMPANY', '活动地点'),
          text('VDEALTERMSCOMPANY', '成交台数'),
        ],
      },
      {
        title: '商代处活动',
        fields: [
          text('VACTIVITYTHEMEORGAN', '活动主题'),
          text('VACTIVITYPLACEORGAN', '活动地点'),
          text('VDEALTERMSORGAN', '成交台数'),
        ],
      },
      { title: '集客与成交', fields: [text('VJKTYPE', '集客活动'), text('VDEALTYPE', '成交活动')] },
    ],
  },
  work: {
    name: '重点工作',
    groups: [
      {
        title: '商代处经理当日重点工作',
        fields: [text('VTOP1', '重点工作一'), text('VTOP2', '重点工作二'), text('VTOP3', '重点工作三')],
      },
    ],
  },
} satisfies Record<string, Section>;

export const weeklySections = {
  work: {
    name: '重点工作',
    groups: [
      {
        title: '本周重点工作',
        fields: [text('VTOP1', '重点工作一'), text('VTOP2', '重点工作二'), text('VTOP3', '重点工作三')],
      },
      { title: '大客户', fields: [text('VCUSTOMERVISIT', '大客户走访')] },
    ],
  },
  dynamics: {
    name: '市场动态',
    groups: [{ title: '市场动态', fields: [text('VLAWS', '法律法规'), text('VSTRATEGY', '竞品策略')] }],
  },
  marketing: {
    name: '营销问题',
    groups: [{ title: '营销问题', fields: [text('VDESCRIPTION', '问题描述'), text('VMEASURES', '临时措施')] }],
  },
  support: {
    name: '所需支持',
    groups: [{ title: '所需支持', fields: [text('VDIFFICULTIES', '困难描述'), text('VSUPPORT', '需要的支持')] }],
  },
} satisfies Record<string, Section>;

export const fieldsOf = ({ groups }: Section) => groups.flatMap(({ fields }) => fields);

/** Those of the named fields that a report has. */
export const pick = (report: Report, names: readonly ReportName[]): Report =>
  Object.fromEntries(names.filter((name) => report[name] !== undefined).map((name) => [name, report[name]]));

/** One section's part of a report. */
export const partOf = (report: Report, section: Section) =>
  pick(
    report,
    fieldsOf(section).flatMap(({ name, share }) => (share ? [name, share] : [name])),
  );

/** A day's figures side by side, for a table with a row for each office. */
export const figureColumns = dailySections.sales.groups.flatMap(({ title, fields }) =>
  fields.map(({ name, label }) => ({ group: title, head: label, cell: name })),
);
