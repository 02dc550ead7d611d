import type { Answers } from '../server';
import { denied, found } from './replies';
import { members } from './story';

export default {
  dud: {
    '/sys/user/app_login': ({ user_id, model }) => {
      const member = members.find(({ person }) => person.id === user_id);
      if (!member) return denied('没有此用户');
      const { id, org, company, person } = member;
      return found({
        id,
        ncompany: company,
        vaccessToken: `practice-${person.id}`,
        vregistWay: model,
        vorgtype: org,
        vmobile: person.phone,
      });
    },
  },
} satisfies Answers;
