import type { Measure } from '../measures';

/** What an overview shows, as the screens behind its blocks get it. */
export interface Shown {
  /** "yyyy-MM" */
  vDate: string;
  vBusiOffce: string;
  vBusiOffceId: string;
  vTab: Measure;
}
