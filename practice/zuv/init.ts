import { type Answers, done } from '../server';

/** How many leads wait behind each menu item. */
const waiting = { 'DLRAPP-CUS-101': 12, 'DLRAPP-CUS-102': 3, 'DLRAPP-CUS-103': 128, 'DLRAPP-CUS-104': 0 };

export default {
  zuv: {
    '/Clue/GetClueMenuTipByTransCode': ({ vTransCode }) =>
      done(
        null,
        Object.entries(waiting)
          .filter(([code]) => !vTransCode || code === vTransCode)
          .map(([code, count]) => ({ vTransCode: code, nNum: count })),
      ),
  },
} satisfies Answers;
