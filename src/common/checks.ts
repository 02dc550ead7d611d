/** What stands in the way, when `fails` is true, and the text that says so. */
export type Check = readonly [fails: unknown, text: string];

/** The text of the first check that fails; undefined when all is well. Their order is the form's. */
export const firstFailure = (checks: readonly Check[]) => checks.find(([fails]) => fails)?.[1];
