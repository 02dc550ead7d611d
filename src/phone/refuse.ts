import type { Refusal } from './phone';

/** To be thrown: why the phone did not do it. */
export const refuse = (kind: Refusal['kind'], message: string): Refusal => ({ kind, message });
