/** What the service-support service says. */
export const found = (data: unknown = null) => ({ code: 'S', msg: '', data });
export const denied = (msg: string) => ({ code: 'E', msg });
