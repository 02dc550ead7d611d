import type { Selection } from './selection';

/** A month or a plan type was chosen above the tabs; who the user is, the screen knows already. */
export type Change = Omit<Selection, `ZUV_ZOR_${string}`>;
/** What the screens of a product line are told by the tabs around them. */
interface LineScreen {
  params: { amountType: Selection };
  events: {
    /** @outside The tab was tapped, and much may have changed since it was last seen. */
    refreshPage: { amounmtType?: Selection };
    setdate: Change;
    setAmountType: Change;
  };
}
export type LineScreenId =
  `bi/views/group/detail_${'STD' | 'AAK' | 'order' | 'stock_tow' | 'stock_dump' | 'scheduling'}`;
declare module '../../common/windows' {
  interface Screens extends Record<LineScreenId, LineScreen> {}
}
