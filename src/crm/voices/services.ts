import type { Told } from '../../common/services';
import type { Many } from '../service';

/** What leads from a bar or a slice to the work orders behind it. */
interface StoredFigure {
  /** What the work orders are counted by: "01" feedback, "02" level, "03" source, "04" department. */
  vType: string;
  /** Which feedback, level, source or department the bar or slice stands for. */
  vCode: string;
  vBeginDate?: string;
  vEndDate?: string;
}
export type Figure = Told<StoredFigure>;
/** How many voices a period brought, and how many of them were answered. Each of its bars has a `vCode` of its own. */
interface StoredFeedback extends Omit<StoredFigure, 'vCode'> {
  name: string;
  total: number;
  haveFeedback: number;
  noFeedback: number;
}
export type Feedback = Told<StoredFeedback>;
interface StoredSlice extends StoredFigure {
  name: string;
  nCount: number;
}
export type Slice = Told<StoredSlice>;
/** The feedback period by period, then the slices by information level, source, and receiving department. */
interface Voices extends Many<StoredFeedback> {
  vDataList1: StoredSlice[];
  vDataList2: StoredSlice[];
  vDataList3: StoredSlice[];
}

declare module '../../common/services' {
  interface Services {
    '/BillTest/getVoiceEchartsList': (month: { vBeginDate: string; vEndDate: string }) => Voices;
  }
}
