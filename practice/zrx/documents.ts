import type { Sent } from '../../src/common/services';
import { type Answers, done, refused } from '../server';
import { ago, dealers } from '../world';
import {
  approvedState,
  type Document,
  type DocumentKind,
  documents,
  isStale,
  momentAgo,
  newStamp,
  stale,
  told,
} from './story';

/** The price cut that a dealer asks for, in full hundreds of yuan. */
const cut = ({ model }: Document) => Math.floor((model.price * 0.04) / 100) * 100;
const amountOf = (document: Document) =>
  (document.kind === 'reduction' ? cut(document) : document.model.price) * document.quantity;
/** Who gives up the vehicle that a dealer wants transferred: always another dealer. */
const giverOf = ({ dealer }: Document) => dealers[(dealers.indexOf(dealer) + 3) % dealers.length]!;

function recordOf(document: Document) {
  const { kind, model, quantity, planned } = document;
  return {
    ...told(document),
    NAMT: amountOf(document),
    NPRICE: model.price,
    ...(['preOrder', 'reduction'].includes(kind) && { NPLANQTY: quantity }),
    ...(kind === 'preOrder' && { NPRODUCTID: model.id, DFIRSTPLANDATE: planned ?? momentAgo(-25) }),
    ...(kind === 'monitored' && {
      VMONITORNAME: '鲁信监管',
      DSTOCKIN: ago(64),
      NPAIDAMT: Math.round(model.price * 0.3),
    }),
    ...(kind === 'cash' && { NPAIDAMT: model.price, DPAID: document.asked }),
    ...(kind === 'transfer' && { VOUTDEALERNAME: giverOf(document).name }),
  };
}
/** A price reduction names its vehicles one by one. */
const recordsOf = (document: Document) =>
  document.kind === 'reduction'
    ? Array.from({ length: document.quantity }, (_, at) => ({
        ...recordOf(document),
        VVIN: `${document.vin.slice(0, -1)}${at}`,
        NREDUCTIONAMT: cut(document),
      }))
    : [recordOf(document)];

const newestFirst = (one: Document, other: Document) => other.asked.localeCompare(one.asked);
const list =
  (kind: DocumentKind) =>
  ({ V_YM = '' }: { V_YM?: string }) =>
    done(
      null,
      documents
        .filter((one) => one.kind === kind && one.asked.startsWith(V_YM))
        .sort(newestFirst)
        .map(recordOf),
    );
const detail = ({ V_ID }: { V_ID: string }) => {
  const found = documents.find(({ id }) => id === V_ID);
  return found ? done(null, recordsOf(found)) : refused('没有此单据');
};
function decide({ N_DOCID, P_FX, P_DTSTAMP = '', P_DSCHEDULE }: Sent<'/ZRXService/auditOrCancelOrder'>) {
  const found = documents.find(({ id }) => id === N_DOCID);
  if (!found) return refused('没有此单据');
  const [from, to] = P_FX === '0' ? ['10', approvedState(found.kind)] : [approvedState(found.kind), '10'];
  if (found.state !== from || isStale(found, P_DTSTAMP)) return refused(stale);
  Object.assign(found, { state: to, stamp: newStamp(), planned: P_DSCHEDULE });
  return done();
}

export default {
  zrx: {
    '/ZRXService/getPreOrders': list('preOrder'),
    '/ZRXService/getPreOrdersById': detail,
    '/ZRXService/auditOrCancelOrder': decide,
    '/ZRXService/getReductionList': list('reduction'),
    '/ZRXService/getReductionById': detail,
    '/ZRXService/AuditOrCancelReduction': decide,
    '/ZRXService/getJiankongcheTicheList': list('monitored'),
    '/ZRXService/getJiankongcheTicheById': detail,
    '/ZRXService/auditOrCancelJiankongcheTiche': decide,
    '/ZRXService/getCashExtractionList': list('cash'),
    '/ZRXService/getCashExtractionById': detail,
    '/ZRXService/auditOrCancelCashExtraction': decide,
    '/ZRXService/getStockTransferList': list('transfer'),
    '/ZRXService/getStockTransferById': detail,
    '/ZRXService/auditOrCancelStockTransfer': decide,
  },
} satisfies Answers;
