import { computed, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { type Answer, type CallOptions, call, type Reply } from '../../common/requests';
import { Button } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import { fire } from '../../common/windows';

/** What the service lets the user do with a report. */
interface Flags {
  /** "1": may be changed and submitted. */
  iscansubmit?: string | number;
  /** "1": may be withdrawn. */
  iscancancel?: string | number;
  /** When it is too late for both: what the button says, and what a tap on it tells. */
  btnname?: string;
  canceldesc?: string;
  vFinishState?: string;
}

/** What the button at the bottom does. */
export function showBtn(iscansubmit: unknown, iscancancel: unknown): 'submit' | 'withdraw' | 'closed' | undefined {
  if (String(iscansubmit) === '1') return String(iscancancel) === '0' ? 'submit' : undefined;
  if (String(iscansubmit) === '0') return String(iscancancel) === '1' ? 'withdraw' : 'closed';
  return undefined;
}

interface Rules {
  VBILLNO: string;
  /** Where it is withdrawn. */
  withdrawPath: string;
  /** false: the time for reports is over, whatever the flags say. */
  isInTime?: () => boolean;
  withdrawn?: () => unknown;
}
/** A report on an activity: submitted by the dealer, and withdrawn while the service allows it. */
export function makeReport({ VBILLNO, withdrawPath, isInTime, withdrawn }: Rules) {
  const flags = signal<Flags>({});
  const button = computed(() => {
    const { iscansubmit, iscancancel } = flags.value;
    if (!isInTime) return showBtn(iscansubmit, iscancancel);
    return showBtn(isInTime() && String(iscansubmit) === '1' ? 1 : 0, iscancancel);
  });
  const take = (data: Flags | null) => {
    flags.value = data ?? {};
  };
  const refuse = () => phone.dialogs.toast(flags.peek().canceldesc ?? '');

  /** Changes the report. The list behind it looks again, also when nobody knows what became of the change. */
  async function post(path: string, data: object, quiet: CallOptions): Promise<Answer<Reply>> {
    const answer = await call(path, data, quiet);
    if (answer.ok || answer.end === 'lost')
      fire('zor/views/market_activity/market_summaryreport_list', 'updateList', { query: true });
    return answer;
  }
  function summary_cancle() {
    if (String(flags.peek().iscancancel) !== '1') return refuse();
    return submit({
      question: '是否确认取消提交？',
      post: (quiet) => post(withdrawPath, { vBillNO: VBILLNO }, quiet),
      saved: ({ data }) => take(data),
      after() {
        withdrawn?.();
        phone.dialogs.toast('活动照片已取消成功，请维护活动照片信息', 1000);
      },
    });
  }
  /** The bottom of the screen, where `actions` stand as long as the report can be submitted. */
  const foot = (actions: ComponentChildren) => {
    if (button.value === 'submit') return actions;
    if (button.value === 'withdraw')
      return (
        <Button kind="danger" onTap={summary_cancle}>
          取消提交
        </Button>
      );
    return (
      button.value &&
      flags.value.btnname && (
        <Button kind="faint" onTap={summary_cancle}>
          {flags.value.btnname}
        </Button>
      )
    );
  };
  return { flags, button, take, refuse, post, foot };
}
