/** What stands in the way, when `fails` is true, the text that says so, and perhaps the label of the row it is about. */
export type Check = readonly [fails: unknown, text: string, row?: string];

/** The first check that fails; undefined when all is well. Their order is the form's. */
export const firstFailed = (checks: readonly Check[]) => checks.find(([fails]) => fails);
/** Its text. */
export const firstFailure = (checks: readonly Check[]) => firstFailed(checks)?.[1];
