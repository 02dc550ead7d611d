/** Where the user's organisation stands in the country: a part of the older main menu. */
import '../board.css';
import { signal } from '@preact/signals';
import { logError } from '../../common/log';
import { type CallOptions, call } from '../../common/requests';
import { screen } from '../../common/screen';
import { approver, operator } from '../approver';
import type { Organisation } from '../services';
import { zrxSettings } from '../zrx_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/board_AAKRanking': object;
  }
}

const monRanking = signal('–');
const yearRanking = signal('–');

/** An office is ranked by the organisation above it. @outside For an unknown kind, the question has no id. */
function rankedOf({ USERFLAG, ORGID, NPARENTINSTID }: Organisation) {
  if (USERFLAG === '商代处') return NPARENTINSTID;
  return USERFLAG === '经销商' || USERFLAG === '销售总部' ? ORGID : undefined;
}

/** A failure is only logged. */
const quietly: CallOptions = { mask: false, failure: (text) => logError(`全国排名：${text}`) };
async function getOrgInfos() {
  const answer = await call('/ZRXService/getOrgInfos', operator, quietly);
  const organisation = answer.ok && answer.reply.datalist?.[0];
  if (organisation) getRanking(rankedOf(organisation));
}
async function getRanking(N_DEALERID?: string) {
  const answer = await call('/ZRXService/getCountryRanking', { ...operator, N_DEALERID }, quietly);
  const [month, year] = (answer.ok && answer.reply.datalist) || [];
  monRanking.value = month?.N1 ?? monRanking.value;
  yearRanking.value = year?.N1 ?? yearRanking.value;
}

screen('zrx/views/board_AAKRanking', {
  settings: zrxSettings,
  // The main menu, which shows this ranking, loads first.
  initLoading: () => approver && setTimeout(getOrgInfos, 500),
  view: () => (
    <section class="card ranking">
      <h2>全国排名</h2>
      <div class="figure">
        <small>本月</small>
        <b>{monRanking}</b>
      </div>
      <div class="figure">
        <small>本年</small>
        <b>{yearRanking}</b>
      </div>
    </section>
  ),
});
