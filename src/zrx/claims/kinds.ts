type Name = 'Major' | 'Goodwill';
/** What the two kinds of claim do differently. */
export interface ClaimKind {
  page: 'major_claims' | 'goodwill_claims';
  filter: 'claims_filter' | 'goodwill_claims_filter';
  title: string;
  /** The claims that the service picks for the user, and those that a filter picks. */
  byDefault: `/ZRXService/getDefault${Name}Claims`;
  filtered: `/ZRXService/get${Name}Claims`;
  detail: `/ZRXService/get${Name}ClaimsById`;
  decision: `/ZRXService/upd${Name}Claims`;
  faultDate: 'DFAULTTIME' | 'DFAULT';
  /** The claim's field whose amount the approver's reply starts with. */
  reply: 'NESTIMATEAMT' | 'NVALUE';
  /** @outside The list asks once more when the user goes back to it. */
  asksTwice?: boolean;
  /** The dictionaries of its statuses and of its types. */
  statuses: string;
  types: string;
  /** Statuses that nobody filters by. */
  hidden: string[];
}

export const majorClaims: ClaimKind = {
  page: 'major_claims',
  filter: 'claims_filter',
  title: '重大索赔',
  byDefault: '/ZRXService/getDefaultMajorClaims',
  filtered: '/ZRXService/getMajorClaims',
  detail: '/ZRXService/getMajorClaimsById',
  decision: '/ZRXService/updMajorClaims',
  faultDate: 'DFAULTTIME',
  reply: 'NESTIMATEAMT',
  asksTwice: true,
  statuses: 'IMPCLMSTATUS',
  types: 'IMPBILLTYPE',
  hidden: ['90'],
};

export const goodwillClaims: ClaimKind = {
  page: 'goodwill_claims',
  filter: 'goodwill_claims_filter',
  title: '善意索赔',
  byDefault: '/ZRXService/getDefaultGoodwillClaims',
  filtered: '/ZRXService/getGoodwillClaims',
  detail: '/ZRXService/getGoodwillClaimsById',
  decision: '/ZRXService/updGoodwillClaims',
  faultDate: 'DFAULT',
  reply: 'NVALUE',
  statuses: 'SPECIALCLMSTATUS',
  types: 'SPEBILLTYPE',
  hidden: ['90', '70'],
};
