/** What dealers want built, in a period: an office audits it, the top of the sales organisation confirms it. */
import { signal } from '@preact/signals';
import { dayText, format, parseDate } from '../../common/dates';
import { call } from '../../common/requests';
import { DateRange, makeDateRange } from '../../common/ui/date_range';
import { List, wholeList } from '../../common/ui/list';
import { Page, Tabs } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { approvalScreen, approver } from '../approver';
import { AskedEntry } from '../asked';
import { type NavType, norgid, vflag } from '../production/application';
import type { Application } from '../production/services';
import { StateOf } from '../production/state_of';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/produceApply_list': { events: { refreshData: undefined } };
  }
}

const tabs = [
  { key: '0', name: vflag ? '待确认' : '待审核' },
  { key: '1', name: vflag ? '已确认' : '已审核' },
] as const;
const navType = signal<NavType>('0');
const range = makeDateRange({
  start: [`${dayText().slice(0, 8)}01`, dayText()],
  pick: { most: 30 },
  onPick: () => applications.restart(),
});
const applications = wholeList({
  fetch: () =>
    call('/ZRXService/getSalb017DataList', {
      vflag,
      vtab: navType.value,
      vdatebegin: range.begin.value,
      vdateend: range.end.value,
      norgid,
      ncompanyid: approver?.companyid,
    }),
});
function whatOf({ VPRODNAME, NNUM, DNEED }: Application) {
  const need = parseDate(DNEED);
  return [VPRODNAME, NNUM && `${NNUM}\u00a0辆`, need && format(need, 'M月d日前需要')].filter(Boolean).join('，');
}
const openDetail = ({ ID = '' }: Application) =>
  openEMPWindow('zrx/views/produceApply_detail', { applyId: ID, navType: navType.value, vflag });

approvalScreen('zrx/views/produceApply_list', {
  initLoading: () => applications.restart(),
  on: { refreshData: () => applications.reread() },
  view: () => (
    <Page
      title="生产申请"
      top={
        <>
          <Tabs tabs={tabs} active={navType} onChoose={() => applications.restart()} />
          <DateRange of={range} />
        </>
      }
    >
      <List
        of={applications}
        empty="这段时间没有生产申请"
        row={(application) => (
          <AskedEntry
            key={application.ID}
            of={application}
            what={whatOf(application)}
            amount={application.NAMT}
            state={<StateOf of={application} />}
            onTap={() => openDetail(application)}
          />
        )}
      />
    </Page>
  ),
});
