/**
 * @outside The first day that can be chosen. January 1900 is left out, as the service takes the first of January for no
 * date.
 */
export const firstDate = '1900-02-01';
