import type { Measure } from '../measures';

/** What an overview shows, as the screens behind its blocks get it. */
export interface Shown {
  /** "yyyy-MM" */
  vDate: string;
  /** The office's name. @outside The spelling. */
  vBusiOffce: string;
  vBusiOffceId: string;
  vTab: Measure;
}
