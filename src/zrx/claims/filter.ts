import { levelToStatus } from './rules';

/** What a claim list is narrowed by. */
export interface ClaimFilter {
  /** Codes of statuses. */
  orders: string[];
  /** Codes of claim types. */
  majors: string[];
  /** How many days back, or nothing for any day. */
  submits?: string;
  /** Approval levels, "1" to "5". */
  levels: string[];
}

/** The filter's first choices: three days, claims that wait for the user's lowest level, and all levels from it up. */
export function proposedFor(lowest: string): ClaimFilter {
  const status = levelToStatus[lowest];
  return {
    orders: status ? [status] : [],
    majors: [],
    submits: '3',
    levels: status ? Object.keys(levelToStatus).filter((level) => level >= lowest) : [],
  };
}

/** The service takes several codes as one text and puts it between quotes, so nothing but codes may stand in it. */
const joined = (codes: readonly string[]) => codes.filter((code) => /^\w+$/.test(code)).join("','");

/** @outside Where nothing is chosen, the types go as an empty text, all else not at all. */
export const requestOf = ({ orders, majors, submits, levels }: ClaimFilter) => ({
  V_DBEGIN: submits,
  VFINISHSTATE: joined(orders) || undefined,
  VMAJOR: joined(majors),
  VLEVEL: joined(levels) || undefined,
});
