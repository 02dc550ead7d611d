import type { Step } from '../common/ui/timeline';

/** Something that happened to an event or a request, as the service tells it. */
export interface StepRecord {
  vNodeName: string;
  dNodeTime?: string;
  vOperator?: string;
  vContent?: string;
}
/** Reasons come back with the marks that stood for their line breaks. */
export const lines = (text?: string | null) => (text ?? '').replace(/<br\s*\/?>/gi, '\n');
export const stepOf = ({ vNodeName, dNodeTime, vOperator, vContent }: StepRecord): Step => ({
  name: vNodeName,
  time: dNodeTime,
  by: vOperator,
  text: lines(vContent),
});
