import { type Answers, done } from '../server';
import { dayAgo } from '../world';
import { waitingFor } from './claims';
import { type DocumentKind, documents } from './story';

const count = (kind: DocumentKind, month = '') =>
  documents.filter((one) => one.kind === kind && one.state === '10' && one.asked.startsWith(month)).length;

export default {
  zrx: {
    /** How many documents or claims wait behind each menu item. Of the pre-orders, only this month's count. */
    '/ZRXService/GetMenuTipByTransCode': ({ V_OPERATORID = '', vTransCode }) =>
      done(
        null,
        Object.entries({
          'COMAPP-MA-001': count('preOrder', dayAgo(0).slice(0, 7)),
          'COMAPP-MA-002': count('reduction'),
          'COMAPP-MA-003': count('monitored'),
          'COMAPP-MA-004': count('cash'),
          'COMAPP-MA-005': count('transfer'),
          'COMAPP-MA-006': waitingFor(V_OPERATORID, 'major').length,
          'COMAPP-MA-007': waitingFor(V_OPERATORID, 'goodwill').length,
        })
          .filter(([code]) => !vTransCode || code === vTransCode)
          .map(([transcode, tip]) => ({ transcode, tip })),
      ),
    // 周敏 (603) works at the top of the sales organisation, everybody else at an office.
    '/ZRXService/getOrgInfos': ({ N_OPERATORID }) =>
      done(null, [
        N_OPERATORID === '603'
          ? { USERFLAG: '销售总部', ORGID: '10', NPARENTINSTID: '0' }
          : { USERFLAG: '商代处', ORGID: '1011', NPARENTINSTID: '10' },
      ]),
    '/ZRXService/getCountryRanking': () => done(null, [{ N1: 4 }, { N1: 7 }]),
  },
} satisfies Answers;
