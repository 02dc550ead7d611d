/** The first day that can be chosen: a month after the first of January 1900, which the service takes for no date. */
export const firstDate = '1900-02-01';
