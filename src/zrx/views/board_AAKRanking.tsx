/** Where the user's organisation stands in the country: a part of the older main menu. */
import '../board.css';
import { batch, signal } from '@preact/signals';
import { ask } from '../../common/launch/module_init';
import { logError } from '../../common/log';
import { screen } from '../../common/screen';
import { approver, operator } from '../approver';
import { zrxSettings } from '../zrx_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/board_AAKRanking': object;
  }
}

interface Organisation {
  USERFLAG: string;
  ORGID: string;
  NPARENTINSTID: string;
}
const monRanking = signal<string | number>('–');
const yearRanking = signal<string | number>('–');

/** An office is ranked by the organisation above it. */
function rankedOf({ USERFLAG, ORGID, NPARENTINSTID }: Organisation) {
  if (USERFLAG === '商代处') return NPARENTINSTID;
  return USERFLAG === '经销商' || USERFLAG === '销售总部' ? ORGID : undefined;
}

/** The first records of a reply; a failure is only logged. */
async function recordsOf<R>(url: string, data: object): Promise<R[]> {
  const answer = await ask<{ datalist: R[] | null }>(url, data);
  if (!answer.ok) logError(`${url}：${answer.text}`);
  return (answer.ok && answer.reply.datalist) || [];
}

async function getOrgInfos() {
  const [organisation] = await recordsOf<Organisation>('/ZRXService/getOrgInfos', operator);
  if (organisation) getRanking(rankedOf(organisation));
}
async function getRanking(N_DEALERID?: string) {
  const [month, year] = await recordsOf<{ N1: number }>('/ZRXService/getCountryRanking', { ...operator, N_DEALERID });
  batch(() => {
    monRanking.value = month?.N1 ?? monRanking.value;
    yearRanking.value = year?.N1 ?? yearRanking.value;
  });
}

screen('zrx/views/board_AAKRanking', {
  settings: zrxSettings,
  // The menu around it comes first.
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
