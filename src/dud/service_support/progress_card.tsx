import { Button, Card } from '../../common/ui/pieces';
import { Timeline } from '../../common/ui/timeline';
import { openEMPWindow } from '../../common/windows';
import { type StepRecord, stepOf } from '../steps';

/** What has happened to a request, and the way to its whole track. */
export const ProgressCard = ({ vBillNo, steps }: { vBillNo: string; steps: readonly StepRecord[] }) => (
  <Card
    title="支持进度"
    note={
      <Button small onTap={() => openEMPWindow('dud/views/service_support/support_trajectory', { vBillNo })}>
        支持轨迹
      </Button>
    }
  >
    <Timeline of={steps.map(stepOf)} />
  </Card>
);
