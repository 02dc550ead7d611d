import type { Answers } from '../server';
import { denied, granted } from './replies';
import { members } from './story';

export default {
  dud: {
    /** `model`: "ZUV" in the dealers' edition, "ZOR" in the maker's. */
    '/sys/user/app_login': ({ user_id, model }) => {
      const member = members.find(({ person }) => person.id === user_id);
      if (!member) return denied('没有此用户');
      const { id, org, company, person } = member;
      return granted({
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
