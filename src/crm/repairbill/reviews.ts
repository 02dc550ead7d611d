import type { Told } from '../../common/services';
import type { TagKind } from '../../common/ui/pieces';

/** The two papers of a repair: "01" the customer's authorisation letter, "02" the settlement sheet. */
export type PaperKind = '01' | '02';
export const paperName = (kind: PaperKind) => (kind === '01' ? '委托书' : '结算单');
/** A station applies for a paper's review in one edition ("0"), the maker decides in the other ("1"). */
export type Side = '0' | '1';
/** What a side may do: "01" apply, "02" approve, "03" reject. */
export type Step = '01' | '02' | '03';
/** How far a bill's reviews are: the letter applied for, approved, rejected; the same of the sheet; else nothing yet. */
export type ReviewState = '01' | '02' | '03' | '04' | '05' | '06' | '';

export interface PaperRecord {
  /** "01": the paper is a picture; "02": a page of the web. */
  vWTSType: string;
  vWTSPicID: string;
  vWTSPicUrl: string;
  vType: PaperKind;
  vStatus: ReviewState;
  vDlrRemark: string;
  vAdtRemark: string;
  vIsTestCar: string;
  vProjectNumberName: string;
  vMaintenanceItemsName: string;
}
export type Review = Told<PaperRecord>;

const kinds: Record<ReviewState, TagKind> = {
  '01': 'waiting',
  '02': 'done',
  '03': 'wrong',
  '04': 'waiting',
  '05': 'done',
  '06': 'wrong',
  '': 'fact',
};
/** What a state means, for its tag. */
export const kindOf = (state: ReviewState = ''): TagKind | undefined => kinds[state];

export const waits = (state?: ReviewState) => state === '01' || state === '04';
/** "02" approves only the letter: the settlement sheet has still to be applied for. */
const approved = ({ vType, vStatus }: Review) => vStatus === '05' || (vStatus === '02' && vType !== '02');
export const hasSheet = (state?: ReviewState) => ['04', '05', '06'].includes(state ?? '');

export const stepsOf = (side: Side, review: Review): Step[] => {
  const { vType, vStatus } = review;
  if (approved(review)) return [];
  if (side === '1') return waits(vStatus) ? ['03', '02'] : [];
  const hasApplied = vStatus === (vType === '01' ? '01' : '04');
  return hasApplied ? [] : ['01'];
};
/**
 * Whether this side can write its remark now.
 * @outside While the bill's other paper waits for its review, a station can apply, but not write a remark.
 */
export const writes = (side: Side, review: Review) =>
  side === '1' ? waits(review.vStatus) : !waits(review.vStatus) && !approved(review);

/** Where a step takes a paper. The sheet's three states follow the letter's. */
export const stateAfter = (kind: PaperKind, step: Step) => `0${Number(step) + (kind === '01' ? 0 : 3)}` as ReviewState;

/** A test vehicle's sheet is booked on a project and its maintenance items. */
export const isBooked = (kind: PaperKind, { vIsTestCar }: Review) => kind === '02' && vIsTestCar === '1';
