function schemeOf(address: string): string {
  try {
    return new URL(address, location.href).protocol;
  } catch {
    return '';
  }
}

/** Whether an address is that of a web page. */
export const isOfWeb = (address: string) => /^https?:$/.test(schemeOf(address));
/**
 * Whether an address may be opened outside the app, on the web or in another app. What would run here, with our rights,
 * is refused, and so is a text that is no address.
 */
export const leadsOutside = (address: string) =>
  !/^(javascript:|data:|blob:|file:|vbscript:|)$/.test(schemeOf(address));
