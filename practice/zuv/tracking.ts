import { type Answers, done, pageOf, refused, type Session } from '../server';
import { isoDay, serverDate } from '../world';
import { nameOf } from './dictionaries';
import { isVisible, rateName } from './opportunities';
import {
  activityOf,
  daysFrom,
  newId,
  newStamp,
  type Opportunity,
  opportunities,
  opportunityOf,
  type Track,
} from './story';

const dateOf = (text: string) => (text ? new Date(`${text.replaceAll('/', '-')}T09:00:00`) : undefined);
const daysUntil = (date: Date) => Math.round((Date.parse(isoDay(date)) - Date.parse(isoDay(new Date()))) / 86400000);

const rowOf = (track: Track) => ({
  id: track.id,
  dPlan: serverDate(track.planned),
  vStatueName: track.followed ? '已跟进' : daysUntil(track.planned) < 0 ? '已逾期' : '未跟进',
  vAim: track.aim,
  vTypeName: nameOf('ACCWAY', track.way),
  dAct: serverDate(track.followed),
  vRemark: track.remark,
});

function save(data: Record<string, any>) {
  const one = opportunityOf(data.nMainID);
  if (!one) return refused('商机不存在！');
  const stored = one.tracks.find(({ id }) => id === data.id);
  if (data.id && stored?.stamp !== data.dTstamp) return refused('该计划已被修改，请重新打开后再提交！');
  const track: Track = {
    id: stored?.id ?? newId(),
    planned: dateOf(data.dPlan)!,
    way: data.vType,
    // The form's `vAim` is the remark. In a reply it is the aim.
    aim: data.vPlanClass,
    followed: dateOf(data.dAct),
    remark: data.vAim,
    kind: data.vPlanType || '01',
    planNumber: data.vPlanNO,
    stamp: newStamp(),
  };
  if (stored) Object.assign(stored, track);
  else one.tracks.push(track);
  if (data.nextFollowDate)
    one.tracks.push({
      ...track,
      id: newId(),
      planned: dateOf(data.nextFollowDate)!,
      aim: data.nextFollowTag,
      followed: undefined,
      remark: '',
      planNumber: '',
    });
  one.updated = new Date();
  return done();
}

/** The plan that is still open and comes first. */
const nextPlan = ({ tracks }: Opportunity) =>
  tracks.filter(({ followed }) => !followed).sort((one, other) => +one.planned - +other.planned)[0];
/** The list's tabs by their codes: the name of each one's count in the reply, and how far off its follow-ups are. */
const periods: Record<string, { counter: string; holds: (days: number) => boolean }> = {
  1: { counter: 'today', holds: (days) => days === 0 },
  2: { counter: 'tomorrow', holds: (days) => days === 1 },
  3: { counter: 'three', holds: (days) => days >= 0 && days < 3 },
  7: { counter: 'seven', holds: (days) => days >= 0 && days < 7 },
  99: { counter: 'outTime', holds: (days) => days < 0 },
};
/** What a user has to follow up, the most urgent first. */
const plannedBy = (session: Pick<Session, 'userid'>) =>
  opportunities
    .filter((one) => isVisible(one, session) && nextPlan(one))
    .sort((one, other) => +nextPlan(one)!.planned - +nextPlan(other)!.planned);
const dueIn = (type: string, planned: Opportunity[]) =>
  planned.filter((one) => periods[type]!.holds(daysUntil(nextPlan(one)!.planned)));
export const dueToday = (userid: string) => dueIn('1', plannedBy({ userid })).map(({ record }) => record.vCusName);
function dueOf(one: Opportunity) {
  const { record, model, tracks, visits } = one;
  const next = nextPlan(one);
  const followed = tracks.flatMap(({ followed }) => followed ?? []).sort((one, other) => +other - +one)[0];
  return {
    iD: one.id,
    vLeve: record.vHopeDegree,
    vCusName: record.vCusName,
    vSex: record.vSex,
    vbusinessDealRate: record.vBusinessDealRate ? rateName(record.vBusinessDealRate) : '',
    vAgent: record.vBranchClass === '01' ? '二网' : '',
    vMobile: record.vMobile,
    vProfileNameFirst: model?.drive ?? '',
    vProfileName: model?.name.replace(model.drive, '') ?? '',
    ntotal: tracks.length,
    ndaodian: visits,
    dactmax: followed ? isoDay(followed) : '1900-01-01',
    dplanmax: next ? isoDay(next.planned) : '',
    settle: nameOf('VSETTLE', record.vSettleWay2 ?? '02'),
  };
}

export default {
  zuv: {
    '/Tracking/GetTrackingList': ({ mainId, rows, page }) => {
      const one = opportunityOf(mainId);
      if (!one) return refused('商机不存在！');
      const tracks = [...one.tracks].sort((one, other) => +other.planned - +one.planned);
      const actnumber = activityOf(one);
      return done({ autoFlg: actnumber ? '1' : '', actnumber }, pageOf(tracks, page, rows).map(rowOf));
    },
    '/Tracking/GetTrackingMessage': ({ id }) => {
      const track = opportunities.flatMap(({ tracks }) => tracks).find((track) => track.id === String(id));
      if (!track) return refused('跟踪计划不存在！');
      return done(null, [
        {
          ...rowOf(track),
          vType: track.way,
          dTstamp: track.stamp,
          vhopedegree: '',
          vPlanType: track.kind,
          // The service proposes when to ask again.
          vExtand: track.kind === '02' ? isoDay(daysFrom(7)).replaceAll('-', '/') : '',
          vPlanNO: track.planNumber,
        },
      ]);
    },
    '/Tracking/SaveTracking': save,
    '/ToBeTracked/GetToBeTrackedList': ({ search, type, rows, page }, session) => {
      const planned = plannedBy(session).filter(({ record }) =>
        [record.vCusName, record.vMobile].some((text) => `${text}`.includes(search)),
      );
      const due = (type: string) => dueIn(type, planned);
      return done(null, pageOf(due(type), page, rows).map(dueOf), {
        datalist1: Object.entries(periods).map(([type, { counter }]) => ({ [counter]: due(type).length })),
      });
    },
    '/ToBeTracked/getOneData': ({ id }) => {
      const one = opportunityOf(id);
      return one ? done(null, [dueOf(one)]) : refused('商机不存在！');
    },
  },
} satisfies Answers;
