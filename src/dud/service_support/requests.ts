import type { Check } from '../../common/checks';
import type { Answer, CallOptions } from '../../common/requests';
import type { ReplyTo } from '../../common/services';
import type { Draft } from '../../common/ui/draft';
import { findIn, isOther, submit } from '../../common/ui/submit_old';
import { closeWindow, fireOpener } from '../../common/windows';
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
type Stored = NonNullable<ReplyTo<'/sup/app/getTechSupportDetail'>['data']>;
export type IsMine = (request: Stored) => boolean;
/**
 * How a lost answer is settled. Every change gives the request another stamp, and several people may change it in the
 * same seconds: `isMine` tells the user's change from theirs.
 */
export const isChanged =
  ({ vBillNo, dtstamp }: SeenRequest, isMine: IsMine) =>
  (quiet: CallOptions) =>
    findIn(getTechnical(vBillNo, quiet), ({ data = {} }) => isOther(data.data?.dtstamp, dtstamp) && isMine(data));
/** By the states that the user's change leads to, and theirs don't. */
export const isIn =
  (states: readonly string[]): IsMine =>
  ({ data }) =>
    states.includes(data?.vStatues ?? '');
export const hasFiles = (files: readonly Attachment[] = [], ids: readonly string[]) =>
  ids.every((id) => files.some(({ nAttaId }) => nAttaId === id));

/** What a form that changes a request is opened with: the request as its page has shown it. */
export interface FormParams {
  vBillNo: string;
  vBillId: string;
  dtstamp: string;
}
/** A request that a form changes. Was it changed meanwhile, its newest stamp goes with the next try. */
export function seenRequest(given: Partial<FormParams>, draft: Draft, record = given.vBillNo) {
  const request = { vBillNo: given.vBillNo ?? '', id: given.vBillId ?? '', dtstamp: given.dtstamp ?? '' };
  const start = () => draft.start(record, request.dtstamp);
  async function reread() {
    const answer = await getTechnical(request.vBillNo, { failure: 'silent' });
    if (answer.ok) request.dtstamp = answer.reply.data?.data?.dtstamp ?? request.dtstamp;
    start();
  }
  return { request, start, reread };
}

interface FormAnswer {
  checks?: readonly Check[];
  question?: string;
  post: (request: SeenRequest, quiet: CallOptions) => Promise<Answer<object>>;
  isMine: IsMine;
  saved?: () => void;
  done?: string;
}
/** A form that says how a request goes on, and closes. */
export function requestForm(params: Partial<FormParams>, draft: Draft) {
  const { request, start, reread } = seenRequest(params, draft);
  const send = ({ post, isMine, ...answer }: FormAnswer) =>
    submit({
      ...answer,
      draft,
      post: (quiet) => post(request, quiet),
      look: isChanged({ ...request }, isMine),
      reread,
      changed: () => fireOpener('refreshData'),
      after: () => closeWindow(),
    });
  return { start, send };
}
