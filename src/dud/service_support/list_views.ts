import type { MenuRecord } from './technical';

/** The tabs: one's own requests, the station's, those that the maker's side handles, those one supports as an expert. */
export type QueryType = '01' | '02' | '03' | '04';
type DataType = '01' | '02' | '03' | '04';
export const dataTypes: Record<DataType, string> = { '01': '未解决', '03': '待支持', '04': '已支持', '02': '已解决' };

/** How the list looks and what it asks for. */
export interface ListView {
  queryType: QueryType;
  dataType: DataType;
  /** What can be chosen under the tabs. */
  choices: DataType[];
  dates: 'month' | 'year';
  /**
   * What the numbers above the list count. Only with "申请" are the unsolved ones counted too, and rows tell their kind.
   */
  numberType: '申请' | '支持';
  /** Rows name the person. */
  names: boolean;
}

const asking: ListView = {
  queryType: '01',
  dataType: '01',
  choices: ['01', '02'],
  dates: 'month',
  numberType: '申请',
  names: false,
};
const supporting: ListView = {
  queryType: '04',
  dataType: '03',
  choices: ['03', '04', '02'],
  dates: 'year',
  numberType: '支持',
  names: true,
};
const maker: Partial<ListView> = { queryType: '03', dataType: supporting.dataType, choices: supporting.choices };

/** The view with which a menu item opens the list. */
export function firstView({ vSysMode, vOprtType }: MenuRecord): ListView {
  if (vSysMode !== 'ZUV') return { ...(vOprtType === '32' ? supporting : asking), ...maker };
  // @outside One's own requests tell names until a tab is tapped.
  return vOprtType === '33' ? { ...asking, queryType: '02' } : { ...asking, names: true };
}
/** The view that a tab opens. */
export const tabView = (queryType: QueryType): ListView => (queryType === '04' ? supporting : { ...asking, queryType });

/** Only a dealer's experts have tabs. */
export const tabsOf = ({ vSysMode, vOprtType }: MenuRecord, expert: string): { key: QueryType; name: string }[] =>
  vSysMode !== 'ZUV' || expert === '0'
    ? []
    : [
        vOprtType === '33' ? { key: '02', name: '站内支持' } : { key: '01', name: '我的申请' },
        { key: '04', name: '我来支持' },
      ];
