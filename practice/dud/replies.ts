/** What the service-support service says. */
export const found = <T = null>(data?: T) => ({ code: 'S', msg: '', data });
export const denied = (msg: string) => ({ code: 'E', msg });
