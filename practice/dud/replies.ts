import { type Member, memberOf } from './story';

/** Replies of the service-support service: "S" when it did what was asked, "E" when it refuses. */
export const granted = <T = null>(data?: T) => ({ code: 'S', msg: '', data });
export const denied = (msg: string) => ({ code: 'E', msg });
export const flag = (is: boolean) => (is ? '1' : '0');

/** The field with the user's id has several names. */
export interface ByMember {
  userId?: string;
  nuserid?: string;
  nUserId?: string;
  nOperatorID?: string;
}
/** Finds the member of the network who sent the request, and lets `act` answer him. */
export const by =
  <D extends ByMember, R>(act: (member: Member, data: D) => R) =>
  (data: D) => {
    const member = memberOf(data.userId ?? data.nuserid ?? data.nUserId ?? data.nOperatorID);
    return member ? act(member, data) : denied('用户不存在');
  };
