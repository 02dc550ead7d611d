import { type Answers, done } from '../server';
import { type Lead, leads } from './story';

const count = (state: Lead['state']) => leads.filter((lead) => lead.state === state && !lead.decision?.audited).length;

export default {
  zuv: {
    /** How many leads wait behind each menu item. */
    '/Clue/GetClueMenuTipByTransCode': ({ vTransCode }) =>
      done(
        null,
        Object.entries({
          'DLRAPP-CUS-101': count('new'),
          'DLRAPP-CUS-102': count('assigned'),
          'DLRAPP-CUS-103': count('valid'),
          'DLRAPP-CUS-104': count('failed'),
          'DLRAPP-CUS-105': count('invalid'),
          'DLRAPP-CUS-106': count('turnedOut'),
        })
          .filter(([code]) => !vTransCode || code === vTransCode)
          .map(([code, nNum]) => ({ vTransCode: code, nNum })),
      ),
  },
} satisfies Answers;
