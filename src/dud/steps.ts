import type { Told } from '../common/services';
import type { Step } from '../common/ui/timeline';

/** Something that happened to an event or a request. */
export interface StoredStep {
  vNodeName: string;
  dNodeTime: string;
  vOperator: string;
  vContent: string;
}
export type StepRecord = Told<StoredStep>;
/** Reasons come back with the marks that stood for their line breaks. */
export const lines = (text = '') => text.replace(/<br\s*\/?>/gi, '\n');
export const stepOf = ({ vNodeName, dNodeTime, vOperator, vContent }: StepRecord): Step => ({
  name: vNodeName,
  time: dNodeTime,
  by: vOperator,
  text: lines(vContent),
});
