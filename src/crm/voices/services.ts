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
interface Answered extends Omit<StoredFigure, 'vCode'> {
  name: string;
  total: number;
  haveFeedback: number;
  noFeedback: number;
}
export type Feedback = Told<Answered>;
interface Slice extends StoredFigure {
  name: string;
  nCount: number;
}
export type Classified = Told<Slice>;
/** By information level, source, and receiving department. */
interface Voices extends Many<Answered> {
  vDataList1: Slice[];
  vDataList2: Slice[];
  vDataList3: Slice[];
}

declare module '../../common/services' {
  interface Services {
    '/BillTest/getVoiceEchartsList': (month: { vBeginDate: string; vEndDate: string }) => Voices;
  }
}
