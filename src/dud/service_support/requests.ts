import type { CallOptions } from '../../common/requests';
import { findIn, newStamp } from '../../common/ui/submit';
import type { Attachment } from '../attachments';
import { askSupport, operator, supportUser } from '../service';
import type { SeenRequest } from './services';

/** A request for technical support, as the service has it. */
export const getTechnical = (vBillNO: string, options?: CallOptions, model?: string) =>
  askSupport(
    '/sup/app/getTechSupportDetail',
    { ...operator(), vOrgType: supportUser().vorgtype, vBillNO, model },
    options,
  );
/** All that a repair bill's station has asked for. */
export const getOfBill = (vBxBillNO: string, options?: CallOptions) =>
  askSupport('/sup/app/getBXSupportDataList', { ...operator(), model: 'ZUV', vBxBillNO }, options);

/** What a form that changes a request is opened with: the request as its page has shown it. */
export interface FormParams {
  vBillNo: string;
  vBillId: string;
  dtstamp: string;
}

interface Moved {
  dtstamp?: string;
  isThere?: boolean;
  /** What the user has said with it; a request doesn't tell. */
  typed?: object;
}
/** The end of a change that leads a request into one of some states. */
export const ledTo = (
  states: readonly string[],
  { vBillNo, dtstamp }: Pick<SeenRequest, 'vBillNo' | 'dtstamp'>,
  typed?: object,
) =>
  newStamp(
    (quiet: CallOptions): Promise<Moved | false | undefined> =>
      findIn(
        getTechnical(vBillNo, quiet),
        ({ data: { data } = {} }) => data && { dtstamp: data.dtstamp, isThere: states.includes(data.vStatues ?? '') },
      ),
    'dtstamp',
    { dtstamp, isThere: true, typed },
  );

/** Those of some attachments that are filed there. */
export const filedOf = (ids: readonly string[], files: readonly Attachment[] = []) =>
  ids.filter((id) => files.some(({ nAttaId }) => nAttaId === id));
