import { type Answers, done } from '../server';
import { dayAgo } from '../world';
import { waitingFor } from './claims';
import { type DocumentKind, documents } from './story';

const kinds: DocumentKind[] = ['preOrder', 'reduction', 'monitored', 'cash', 'transfer'];
const waitingOf = (kind: DocumentKind, month: string) =>
  documents.filter((one) => one.kind === kind && one.state === '10' && one.asked.startsWith(month)).length;
/** How many documents or claims wait behind each menu item. Of the pre-orders, only this month's count. */
const tips = (user = '') => [
  ...kinds.map((kind) => waitingOf(kind, kind === 'preOrder' ? dayAgo(0).slice(0, 7) : '')),
  waitingFor(user, 'major').length,
  waitingFor(user, 'goodwill').length,
];

export default {
  zrx: {
    '/ZRXService/GetMenuTipByTransCode': ({ V_OPERATORID, vTransCode }) =>
      done(
        null,
        tips(V_OPERATORID)
          .map((tip, at) => ({ transcode: `COMAPP-MA-00${at + 1}`, tip }))
          .filter(({ transcode }) => !vTransCode || transcode === vTransCode),
      ),
    '/ZRXService/getOrgInfos': ({ N_OPERATORID }) =>
      done(null, [
        N_OPERATORID === '603'
          ? { USERFLAG: '销售总部', ORGID: '10', NPARENTINSTID: '0' }
          : { USERFLAG: '商代处', ORGID: '1011', NPARENTINSTID: '10' },
      ]),
    '/ZRXService/getCountryRanking': () => done(null, [{ N1: 4 }, { N1: 7 }]),
  },
} satisfies Answers;
