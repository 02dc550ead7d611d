/** What goes wrong on purpose, by path: for tests, and for trying the wrong turns by hand. */
export interface Faults {
  path: string;
  /** How many requests it hits; all of them when left out, none with 0. */
  times?: number;
  /** Milliseconds until the answer. */
  pause?: number;
  /** The service says no, with this text. */
  refuse?: string;
  /** A colleague is faster: right before, the same reaches the service with these fields of his. */
  others?: object;
  /** The line breaks off before the service has heard it. */
  cut?: boolean;
  /** The service does what it was asked, but its answer is lost. */
  lost?: boolean;
  /** The service calls some fields otherwise: our names, and its own. */
  names?: Record<string, string>;
  /** Something else than a reply. */
  body?: string;
  status?: number;
}
const faults = new Map<string, Faults>();

export const setFault = (fault: Faults) =>
  fault.times === 0 ? faults.delete(fault.path) : faults.set(fault.path, fault);

export function faultFor(path: string): Faults | undefined {
  const fault = faults.get(path);
  if (!fault) return undefined;
  if (fault.times !== undefined && --fault.times <= 0) faults.delete(path);
  return fault;
}
