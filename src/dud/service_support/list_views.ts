import type { MenuRecord } from './technical';

/**
 * Whose requests are listed: "01" the user's own, "02" his station's, "03" those that the maker's side handles, "04"
 * those that he supports as an expert.
 */
export type QueryType = '01' | '02' | '03' | '04';
type DataType = '01' | '02' | '03' | '04';
export const dataTypes: Record<DataType, string> = { '01': '未解决', '02': '已解决', '03': '待支持', '04': '已支持' };

/** How the list looks and what it asks for. */
export interface ListView {
  queryType: QueryType;
  dataType: DataType;
  /** What can be chosen under the tabs. */
  choices: DataType[];
  dates: 'month' | 'year';
  /**
   * The word before "总数" and "单号" on the screen. With "申请" the unsolved requests are counted too, and each row says
   * whether it is about technical or parts support.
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
/** What is the same for all of the maker's staff, whichever menu item they come from. */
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
