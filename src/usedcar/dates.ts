/** The first day that can be chosen: the service's empty date is the first of January 1900. */
export const firstDate = '1900-02-01';
