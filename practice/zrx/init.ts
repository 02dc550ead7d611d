import { type Answers, done } from '../server';

const waiting = { 'COMAPP-MA-001': 6, 'COMAPP-MA-002': 2, 'COMAPP-MA-006': 1 };

export default {
  zrx: {
    '/ZRXService/GetMenuTipByTransCode': () =>
      done(
        null,
        Object.entries(waiting).map(([transcode, tip]) => ({ transcode, tip })),
      ),
  },
} satisfies Answers;
