/** What a claim list is narrowed by: codes, and how many days back. */
export interface ClaimFilter {
  orders: readonly string[];
  majors: readonly string[];
  /** One period, or none. */
  submits?: string;
  levels: readonly string[];
}
export const noFilter: ClaimFilter = { orders: [], majors: [], levels: [] };

/** What the filter proposes at first: the claims that wait for the user's lowest level, and what lies above it. */
export function proposedFor(level: string): ClaimFilter {
  const from = ['1', '2', '3', '4', '5'].indexOf(level) + 1;
  return {
    ...noFilter,
    submits: '3',
    ...(from && { orders: [`${from}0`], levels: ['1', '2', '3', '4', '5'].slice(from - 1) }),
  };
}

/** The service takes several codes as one text and puts it between quotes, so nothing but codes may stand in it. */
const joined = (codes: readonly string[]) => codes.filter((code) => /^\w+$/.test(code)).join("','");

export const requestOf = ({ orders, majors, submits, levels }: ClaimFilter) => ({
  V_DBEGIN: submits || undefined,
  VFINISHSTATE: joined(orders) || undefined,
  VMAJOR: joined(majors),
  VLEVEL: joined(levels) || undefined,
});
