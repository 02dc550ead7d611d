/** The station's repair bills that wait for somebody, by what is to be done next. */
import '../../repairbill/task_tabs.css';
import { signal } from '@preact/signals';
import { Camera, CircleCheck, ClipboardList, type LucideIcon, Truck } from 'lucide-preact';
import { screen } from '../../../common/screen';
import { List, wholeList } from '../../../common/ui/list';
import { Badge, Icon, Page, Tabs } from '../../../common/ui/pieces';
import { fire, openEMPWindow } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { MenuType } from '../../repairbill/bill';
import { BillHead } from '../../repairbill/bill_head';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/repairfeedback': { events: { refreshList: undefined; reFrush: undefined } };
  }
}

const kinds: { key: MenuType; name: string; icon: LucideIcon }[] = [
  { key: MenuType.handle, name: '处理报修', icon: ClipboardList },
  { key: MenuType.rescue, name: '外出救援', icon: Truck },
  { key: MenuType.photos, name: '上传照片', icon: Camera },
  { key: MenuType.complete, name: '完成报修', icon: CircleCheck },
];

const vQueryType = signal<MenuType>(MenuType.handle);
const counts = signal<Partial<Record<MenuType, number>>>({});

const tasks = wholeList({
  fetch: () => askService('/BillTest/RepairBillQuery', { vQueryType: vQueryType.value }),
  read({ vDataList, vDataList2 }) {
    const newCounts = (vDataList2 ?? []).map((tab) => [tab.vQueryType, Number(tab.nNum)]);
    counts.value = { ...counts.peek(), ...Object.fromEntries(newCounts) };
    return vDataList;
  },
});
const reread = () => tasks.reread();

/** A tap on the tab that is open asks again too: somebody may have reported a breakdown. */
function choose(kind: MenuType) {
  const isOther = kind !== vQueryType.peek();
  // The tab's badge is hidden until the service's answer brings the new number.
  counts.value = { ...counts.peek(), [kind]: 0 };
  vQueryType.value = kind;
  if (isOther) tasks.restart();
  else tasks.refresh();
}

screen('crm/views/repairbill/repairfeedback', {
  settings: crmSettings,
  initLoading() {
    reread();
    // The badges of the main menu are counted anew too.
    fire('crm/views/REZUInitPage', 'REZUQueryTipNum', { eventName: 'REZUQueryTipNum' });
  },
  // @outside The two events ask for the same.
  on: { refreshList: reread, reFrush: reread },
  view: () => (
    <Page
      title="报修反馈"
      top={
        <Tabs
          again
          active={vQueryType.value}
          onChoose={choose}
          tabs={kinds.map(({ key, name, icon }) => ({
            key,
            name: (
              <span class="task-tab">
                <Icon icon={icon} />
                {name}
                {counts.value[key] ? <Badge quiet={key === MenuType.complete}>{counts.value[key]}</Badge> : null}
              </span>
            ),
          }))}
        />
      }
    >
      <List
        of={tasks}
        empty="暂无相关内容！"
        row={(task) => (
          <BillHead
            key={task.vBillNo}
            of={task}
            note={task.vServiceTypeName}
            onTap={() =>
              openEMPWindow('crm/views/repairbill/repairmanagetab', {
                vBillNo: task.vBillNo ?? '',
                vMenuType: vQueryType.value,
                vRepairStop: false,
              })
            }
          />
        )}
      />
    </Page>
  ),
});
