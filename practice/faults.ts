/** What goes wrong on purpose, by path: for tests, and for trying the wrong turns by hand. */
export interface Fault {
  path: string;
  /** How many requests the fault hits; all of them when left out, none with 0. */
  times?: number;
  /** Milliseconds until the answer. */
  pause?: number;
  /** The service says no, with this text. */
  refuse?: string;
  /** A colleague is faster: just before this request, the service gets the same one with these fields of his. */
  others?: object;
  /** The line breaks off before the service has heard it. */
  cut?: boolean;
  /** The service does what it was asked, but its answer is lost. */
  lost?: boolean;
  /** The service has other names for some fields: our name, then the service's. */
  names?: Record<string, string>;
  /** The text that comes in place of the service's reply. */
  body?: string;
  /** The status of that text, 200 when left out. */
  status?: number;
}
const faults = new Map<string, Fault>();

export const setFault = (fault: Fault) =>
  fault.times === 0 ? faults.delete(fault.path) : faults.set(fault.path, fault);

export function faultFor(path: string): Fault | undefined {
  const fault = faults.get(path);
  if (!fault) return undefined;
  if (fault.times !== undefined && --fault.times <= 0) faults.delete(path);
  return fault;
}
