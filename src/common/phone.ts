import type { Phone } from '../phone/phone';

/** The phone, as the shell around this window offers it. `start.ts` sees to it that there is one. */
export const phone: Phone = (window.parent.workbenchShell ?? window.workbenchShell)!.connect(window);
