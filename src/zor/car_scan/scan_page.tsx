import './scan_page.css';
import { ClipboardList } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { Button, IconButton, Input, Page } from '../../common/ui/pieces';
import { ScannerView } from '../../common/ui/scanner';
import { vinField } from '../reference';
import type { Deal, ScanWork } from './work';

interface Props {
  title: string;
  work: ScanWork;
  deals: readonly Deal[];
  onLog: () => unknown;
  /** The place that is scanned for. */
  children?: ComponentChildren;
}
/** A scanner for one hand: what it sees, the VIN that it found, and below, where the thumb is, what to do with it. */
export const ScanPage = ({ title, work, deals, onLog, children }: Props) => (
  <Page
    title={title}
    right={<IconButton icon={ClipboardList} label="操作记录" onTap={onLog} />}
    foot={
      <div class="deals">
        {work.unread.value && (
          <Button kind="danger" onTap={work.retry}>
            刚才扫的码还没有查到VIN，点这里重试
          </Button>
        )}
        {deals.map((deal) => (
          <Button
            key={deal.flag}
            kind={deal.receipt ? 'main' : undefined}
            onTap={() => work.deal(deal)}
            disabled={work.busy.value}
          >
            {deal.name}
          </Button>
        ))}
      </div>
    }
  >
    {children}
    <ScannerView of={work.scanner} hasLight />
    <label class="card vin">
      <span>VIN码</span>
      <Input value={work.vin} placeholder="扫码，或输入后8位" autocapitalize="characters" {...vinField(work.vin)} />
    </label>
  </Page>
);
