import type { Answers } from '../server';
import { people } from '../world';

const found = (data: unknown) => ({ code: 'S', msg: '', data });

export default {
  dud: {
    '/sys/user/app_login': ({ user_id, model }) => {
      const person = people.find(({ id }) => id === String(user_id));
      if (!person) return { code: 'E', msg: '没有此用户' };
      return found({
        id: `7${person.id}`,
        ncompany: person.dealer?.id ?? '1',
        vaccessToken: `practice-${person.id}`,
        vregistWay: model,
        vorgtype: person.kind === 'maker' ? '01' : '03',
        vmobile: person.phone,
      });
    },
    '/interven/getExType/findTipNum': () => found({ data: [{ vtransCode: 'APP_ZR_DUD_01', nnum: 2 }] }),
    '/sup/app/getExpertType': () => found({ vType: '0' }),
  },
} satisfies Answers;
