/** How far a repair bill has come, state by state. */
import '../../repairbill/course.css';
import {
  Camera,
  CircleCheck,
  CircleDot,
  ClipboardCheck,
  Clock,
  type LucideIcon,
  Warehouse,
  Wrench,
} from 'lucide-preact';
import { screen } from '../../../common/screen';
import type { ReplyTo } from '../../../common/services';
import { Card, Empty, Icon, Page } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { readService } from '../../reading';
import { BillState, type TabParams } from '../../repairbill/bill';
import { BillHead, Person } from '../../repairbill/bill_head';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/invoicescourse': { params: TabParams };
  }
}

type Step = NonNullable<ReplyTo<'/BillTest/RepairBillQueryDetailStatus'>['vDataList']>[number];
const icons: Partial<Record<BillState, LucideIcon>> = {
  [BillState.reported]: Clock,
  [BillState.accepted]: ClipboardCheck,
  [BillState.arrived]: Warehouse,
  [BillState.repairing]: Wrench,
  [BillState.photographed]: Camera,
  [BillState.complete]: CircleCheck,
};

const { vBillNo = '' } = paramsOf('crm/views/repairbill/invoicescourse');
const course = readService('/BillTest/RepairBillQueryDetailStatus', { vBillNo });

const Steps = ({ of: steps, now }: { of: Step[]; now?: BillState }) => {
  const found = steps.findIndex(({ vStatus }) => vStatus === now);
  // A bill whose state is not among the steps has come to the end.
  const current = found < 0 ? steps.length - 1 : found;
  return (
    <ol class="course">
      {steps.map(({ vStatus, vStatusName, dTime }, at) => (
        <li key={at} class={at < current ? 'is-done' : ''} aria-current={at === current ? 'step' : undefined}>
          <Icon icon={icons[vStatus!] ?? CircleDot} small />
          <b>{vStatusName}</b>
          <time>{dTime}</time>
        </li>
      ))}
    </ol>
  );
};

screen('crm/views/repairbill/invoicescourse', {
  settings: crmSettings,
  initLoading: course.load,
  view: () => (
    <Page>
      <Read of={course}>
        {({ vData = {}, vDataList = [] }) => (
          <>
            <Card>
              <BillHead of={vData} sender="送修人：">
                <span>
                  <Person as="主修人：" name={vData.vRepairName} phone={vData.vRepairTel} />
                </span>
              </BillHead>
            </Card>
            {vDataList.length ? (
              <Card>
                <Steps of={vDataList} now={vData.vStatus} />
              </Card>
            ) : (
              <Empty>此单据未受理，暂无进程！</Empty>
            )}
          </>
        )}
      </Read>
    </Page>
  ),
});
