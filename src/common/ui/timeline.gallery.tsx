import { Card, Page } from './pieces';
import type { States } from './states';
import { Timeline } from './timeline';

export default {
  'one and many': () => (
    <Page title="服务进程">
      <Card title="服务进程">
        <Timeline of={[{ name: '待受理', time: '2026-12-26 06:10' }]} />
      </Card>
      <Card title="处理记录">
        <Timeline
          of={[
            { name: '系统预警', time: '2026-12-26 09:10', text: '接待时长超过标准' },
            {
              name: '反馈：提交服务技术部和配件供应部共同处理',
              time: '2026-12-26 10:10',
              by: '孙志远',
              text: '配件在途，预计明日上午到站。\n已联系客户说明延误原因，客户同意等待；如再次延误，由大区协调邻近服务站调拨。',
            },
            { name: '回复' },
          ]}
        />
      </Card>
    </Page>
  ),
} satisfies States;
