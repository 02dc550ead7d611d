import { wholeList } from '../../common/ui/list';
import type { TagKind } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import type { Step } from '../../common/ui/timeline';
import type { Attachment } from '../attachments';
import { askSupport, supportUser } from '../service';
import { stepOf } from '../steps';

/** Names an event: a repair bill that has broken one of the network's time standards. */
export interface EventKeys {
  errorId: string;
  billId: string;
  vehicleId?: string;
  /** One request for help with it. */
  assistID?: string;
}

/** An event as the service tells it, ready to be read. */
export interface EventFacts {
  vno: string;
  vbillno: string;
  vunsTypeText: string;
  vstatus: string;
  dsolveExpect: string;
  /** What is measured, what of it is allowed, how much it is by now, and by how much that is too much. */
  exAssessName: string;
  standardValue: string;
  realValue: string;
  csTime: string;
  exRemoveIf: string;
  /** The repair bill: its station, its number, and its state and service type as this service codes them. */
  vdealername: string;
  vbillcode: string;
  vordertatus: string;
  vservicetype: string;
  vservicename: string;
  vbxName: string;
  vbxMobile: string;
  vvip: string;
  vhitchsite: string;
  vlicensetag: string;
  vproductcode: string;
  nmileage: string;
  dbuyDate: string;
  /** "1": the user follows it. */
  gzflg: string;
  receiveType: string;
  /** The bill's state and service type as its own service codes them. */
  vbxstatue: string;
  varrivetype: string;
  /** "0": the request for help has not been received yet. */
  vAssistStatusFlag: string;
}

export interface EventDetail {
  facts: Partial<EventFacts>;
  /** What became of the repair bill, and what was said and done about the event. */
  course: Step[];
  handling: Step[];
  photos: Attachment[];
}

/** One event, and whether the user follows it. */
export function eventDetail(keys: EventKeys) {
  const { errorId, assistID } = keys;
  /** A list of one: a late reply never replaces a newer one, and a failed one can be asked for again. */
  const detail = wholeList<EventDetail>({
    fetch: () => askSupport('/interven/app/interveneDetail', { ...keys, userId: supportUser().id }),
    read: ({ data }) => [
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
    const asked = { errorId, assistID, followType: followed ? '0' : '1', userId: supportUser().id };
    return submit({
      question: followed ? '是否要取消关注？' : '是否要关注？',
      post: (quiet) => askSupport('/interven/app/follow', asked, quiet),
      after: () =>
        detail.update(
          () => true,
          (one) => ({ ...one, facts: { ...one.facts, gzflg: asked.followType } }),
        ),
    });
  };
  return { detail, follow };
}

/** The tab of the station's task list in which the bill stands; the bill's page offers its next step there. */
export function menuTypeOf({ vbxstatue = '', varrivetype }: Partial<EventFacts>): string | undefined {
  if (['01', '02', '04'].includes(vbxstatue)) return '01';
  if (['22', '23'].includes(vbxstatue) && varrivetype === '2') return '02';
  if (vbxstatue === '22' && varrivetype === '1') return '03';
  if ((vbxstatue === '24' && varrivetype === '2') || vbxstatue === '05') return '03';
  return vbxstatue === '25' ? '04' : undefined;
}

/** What the names of the states mean; of an exception and of the help asked for with it. */
export const stateKinds: Record<string, TagKind> = {
  未解除: 'waiting',
  已接收: 'moving',
  已反馈: 'done',
  已解除: 'done',
  已驳回: 'wrong',
};
