function schemeOf(address: string): string {
  try {
    return new URL(address, location.href).protocol;
  } catch {
    return '';
  }
}

/** A page of the web, which gets a window of its own. */
export const isOfWeb = (address: string) => /^https?:$/.test(schemeOf(address));
/** Other apps have schemes of their own; what would run here, with our rights, stays shut, and what is no address. */
export const leadsOutside = (address: string) =>
  !/^(javascript:|data:|blob:|file:|vbscript:|)$/.test(schemeOf(address));
