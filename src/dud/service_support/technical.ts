import type { Attachment } from '../attachments';
import type { StepRecord } from '../steps';
import type { Expert, TechnicalRequest } from './services';

/** The menu item through which the viewer came, handed on from list to details. It tells his side of the network. */
export interface MenuRecord {
  /** "ZUV": a dealer's; "ZOR": the maker's. */
  vSysMode?: string;
  /** A dealer's own requests "34" and his station's "33"; the maker's service support "31" and technical support "32". */
  vOprtType?: string;
}

export interface Viewer extends MenuRecord {
  /** A support user's id. */
  id: string;
  /** "01" head office, "02" region, "03" service station. */
  org?: string;
  /** What kind of expert he is, in the codes of `vExpertType`. */
  expert: string;
  /** The request was opened from the tab of those that he supports as an expert. */
  supports: boolean;
}
/** An expert on the page: `status` says whether he can be connected now. */
export interface ShownExpert extends Expert {
  status: boolean;
}
export interface TechnicalDetail {
  request: TechnicalRequest;
  state: string;
  viewer: Viewer;
  steps: StepRecord[];
  attachments: Attachment[];
  experts: Expert[];
}

type Role = (viewer: Viewer) => boolean;
/** Not from the experts' tab, the station head's menu item ("33") or the maker's technical support ("32"). */
const inServiceSupport: Role = ({ supports, vSysMode, vOprtType }) =>
  !supports && vOprtType !== (vSysMode === 'ZUV' ? '33' : '32');
const applicant: Role = (viewer) => inServiceSupport(viewer) && viewer.org === '03';
const region: Role = (viewer) => inServiceSupport(viewer) && viewer.org === '02';
const stationHead: Role = ({ supports, vSysMode, vOprtType, org }) =>
  !supports && vSysMode === 'ZUV' && vOprtType === '33' && org === '03';
const stationExpert: Role = ({ supports, org }) => supports && org === '03';
/** A region that came through its own menu item, not through a repair bill. */
const regionMenu: Role = ({ vSysMode, vOprtType, org }) => vSysMode === 'ZOR' && vOprtType === '31' && org === '02';
const headquarters: Role = ({ vSysMode, vOprtType }) => vSysMode === 'ZOR' && vOprtType === '32';
/** Headquarters, but not among the requests that it supports as an expert. A missing mode counts as the maker's. */
const technicalMenu: Role = (viewer) => !viewer.supports && viewer.vSysMode !== 'ZUV' && viewer.vOprtType === '32';

/** The maker's service support reads what remote diagnosis has found; it connects with no expert. */
export const readsDiagnoses: Role = ({ supports, vSysMode, vOprtType }) =>
  !supports && vSysMode === 'ZOR' && vOprtType === '31';

type Condition = (viewer: Viewer, experts: readonly Expert[]) => boolean;
/** A region's honorary expert can give a solution, but neither return a request nor call it unsolved. */
const fullExpert: Condition = ({ expert }) => expert !== '05';
const headExpert: Condition = ({ expert }) => expert === '01';
const ownOf = ({ id }: Viewer, experts: readonly Expert[]) => experts.find(({ nExpertId }) => nExpertId === id);
const regionTookPart: Condition = (viewer, experts) =>
  experts.some(({ vExpertType }) => vExpertType === '02') && !!ownOf(viewer, experts);

export type Action =
  | 'cancelApply'
  | 'editDesc'
  | 'dissentFeedback'
  | 'returnApply'
  | 'confirmApproval'
  | 'cancelFeedback'
  | 'feedbackUnsolve'
  | 'feedbackPlan'
  | 'confirmUnSolve'
  | 'confirmSolve';

/** The states in which an expert has to answer. */
export const asked = ['10', '25', '35'];

/** Who may do what in which states. */
const rules: [action: Action, states: string, who: Role, when?: Condition][] = [
  ['cancelApply', '00 05 10', applicant],
  ['editDesc', '00', applicant],
  ['dissentFeedback', '05', applicant],
  ['returnApply', '00', stationHead],
  ['returnApply', '10', stationExpert, fullExpert],
  ['returnApply', '25', region, fullExpert],
  ['returnApply', '35', headquarters, headExpert],
  ['confirmApproval', '00', stationHead],
  ['cancelFeedback', '20 25', stationExpert],
  ['cancelFeedback', '30 35', regionMenu, regionTookPart],
  ['cancelFeedback', '40', headquarters],
  ['feedbackUnsolve', '10', stationExpert, fullExpert],
  ['feedbackUnsolve', '25', region, fullExpert],
  // @outside Headquarters can call a request unsolved while a region is asked, but not while it is asked itself.
  ['feedbackUnsolve', '25', technicalMenu, fullExpert],
  ['feedbackPlan', '10', stationExpert],
  ['feedbackPlan', '25', region],
  ['feedbackPlan', '35', headquarters],
  ['confirmUnSolve', '20 30 40', applicant],
  ['confirmSolve', '20 25 30 35 40', applicant],
];
/** What the viewer can do now, the most likely last. */
export function actionsOf(viewer: Viewer, state: string, experts: readonly Expert[]): Action[] {
  return rules
    .filter(
      ([, states, who, when]) => states.split(' ').includes(state) && who(viewer) && (!when || when(viewer, experts)),
    )
    .map(([action]) => action);
}

/** The viewer's own answer: solved, not solved, still to be given; undefined where he has none to give. */
export function ownSolution(
  viewer: Viewer,
  state: string,
  experts: readonly Expert[],
): 'solved' | 'unsolved' | 'empty' | undefined {
  if (!experts.length) return undefined;
  const own = ownOf(viewer, experts);
  const answers = stationExpert(viewer) || region(viewer);
  if (own?.vSolve === '1' && (answers || headquarters(viewer))) return 'solved';
  // @outside Of headquarters’ own answers, only a solution counts.
  if (own?.vSolve === '0' && answers) return 'unsolved';
  if (own?.vSolve) return undefined;
  if (headquarters(viewer) || (stationExpert(viewer) && state === '10')) return 'empty';
  // A region's viewer owes an answer when he was asked himself, or when nobody in a region was.
  const owes = own || !experts.some(({ vExpertType }) => vExpertType === '02');
  return region(viewer) && owes ? 'empty' : undefined;
}

/** The viewer's own entry comes first. */
export const ownFirst = (viewer: Viewer, experts: readonly Expert[]): Expert[] => {
  const own = ownOf(viewer, experts);
  return own ? [own, ...experts.filter((expert) => expert !== own)] : [...experts];
};
