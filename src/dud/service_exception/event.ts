import type { CallOptions } from '../../common/requests';
import { wholeList } from '../../common/ui/list';
import type { TagKind } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import type { Step } from '../../common/ui/timeline';
import type { Attachment } from '../attachments';
import { askSupport, supportUser } from '../service';
import { stepOf } from '../steps';
import type { EventFacts, EventKeys, EventRow } from './services';

/** What a listed event is opened with. */
export const keysOf = ({ errorId = '', billId = '', vehicleId }: EventRow) => ({ errorId, billId, vehicleId });

export interface EventDetail {
  facts: EventFacts;
  /** What became of the repair bill, and what was said and done about the event. */
  course: Step[];
  handling: Step[];
  photos: Attachment[];
}

export const getEvent = (keys: EventKeys, options?: CallOptions) =>
  askSupport('/interven/app/interveneDetail', { ...keys, userId: supportUser().id }, options);

/** One event, and whether the user follows it. */
export function eventDetail(keys: EventKeys) {
  const { errorId, assistID } = keys;
  /** A list of one: the event stays in sight while it is read again, and when that fails, the page says so below it. */
  const detail = wholeList({
    fetch: () => getEvent(keys),
    read: ({ data }): EventDetail[] => [
      {
        facts: data?.detailMap ?? {},
        course: (data?.datalist2 ?? []).map(stepOf),
        handling: (data?.datalist4 ?? []).map(stepOf),
        photos: data?.datalist3 ?? [],
      },
    ],
  });
  const follow = () => {
    const followed = detail.rows.peek()[0]?.facts.gzflg === '1';
    const asked = { errorId, assistID, followType: followed ? '0' : '1', userId: supportUser().id } as const;
    return submit({
      question: followed ? '是否要取消关注？' : '是否要关注？',
      post: (quiet) => askSupport('/interven/app/follow', asked, quiet),
      proof: 'send again',
      after: () =>
        detail.update(
          () => true,
          (one) => ({ ...one, facts: { ...one.facts, gzflg: asked.followType } }),
        ),
    });
  };
  return { detail, follow };
}

/**
 * The tab of the station's task list in which the bill stands: "01" to handle, "02" rescues, "03" photos, "04" to
 * complete. The bill's page offers the next step there. `varrivetype` "1": a vehicle at the station, "2": a rescue.
 */
export function menuTypeOf({ vbxstatue = '', varrivetype }: EventFacts): string | undefined {
  // Reported, accepted, or arrived at the station.
  if (['01', '02', '04'].includes(vbxstatue)) return '01';
  // Given to a repair group, or on the way to the vehicle.
  if (['22', '23'].includes(vbxstatue) && varrivetype === '2') return '02';
  if (vbxstatue === '22' && varrivetype === '1') return '03';
  // With the vehicle, or under repair.
  if ((vbxstatue === '24' && varrivetype === '2') || vbxstatue === '05') return '03';
  // Photographed.
  return vbxstatue === '25' ? '04' : undefined;
}

/** The look of a state's tag, by the state's name: for events, and for requests for help with them. */
export const stateKinds: Record<string, TagKind> = {
  未解除: 'waiting',
  已接收: 'moving',
  已反馈: 'done',
  已解除: 'done',
  已驳回: 'wrong',
};
