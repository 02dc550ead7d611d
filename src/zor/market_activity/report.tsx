import { computed, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import type { Answer, CallOptions } from '../../common/requests';
import type { Data, Told } from '../../common/services';
import { Button, Row, Tag } from '../../common/ui/pieces';
import { findIn, submit } from '../../common/ui/submit_old';
import { fire } from '../../common/windows';
import { uploadState } from './activities';
import type { Activity, ReportFlags } from './services';

/** What the button at the bottom does. */
export function showBtn(iscansubmit?: string, iscancancel?: string): 'submit' | 'withdraw' | 'closed' | undefined {
  if (iscansubmit === '1') return iscancancel === '0' ? 'submit' : undefined;
  if (iscansubmit === '0') return iscancancel === '1' ? 'withdraw' : 'closed';
  return undefined;
}

/** When the activity took place. */
export interface ReportDays {
  vDateBegin?: string;
  vDateEnd?: string;
}
interface ActivityProps {
  of: Partial<Activity>;
  days: ReportDays;
  state?: string;
}
/** What a report is about, and how far it has come. */
export function ActivityRows({ of: { VACTIVITYFORM, VBILLNO }, days, state }: ActivityProps) {
  const { name, kind } = uploadState(state);
  return (
    <>
      <Row label="活动">{VACTIVITYFORM}</Row>
      <Row label="计划编号">{VBILLNO}</Row>
      <Row label="活动开始">{days.vDateBegin}</Row>
      <Row label="活动结束">{days.vDateEnd}</Row>
      <Row label="状态">
        <Tag kind={kind}>{name}</Tag>
      </Row>
    </>
  );
}

type Flagged = Answer<Told<Data<ReportFlags>>>;
interface Rules {
  /** Asks for the report as the service has it. */
  ask: (options?: CallOptions) => Promise<Flagged>;
  withdraw: (quiet: CallOptions) => Promise<Flagged>;
  withdrawn?: () => unknown;
  /** false: the time for reports is over, whatever the flags say. */
  isInTime?: () => boolean;
}
/** A report on an activity: submitted by the dealer, and withdrawn while the service allows it. */
export function makeReport({ ask, withdraw, withdrawn, isInTime = () => true }: Rules) {
  const flags = signal<ReportFlags>({});
  const button = computed(() => {
    const { iscansubmit, iscancancel } = flags.value;
    return showBtn(isInTime() ? iscansubmit : '0', iscancancel);
  });
  const take = (data: ReportFlags = {}) => {
    flags.value = data;
  };
  const refuse = () => phone.dialogs.toast(flags.peek().canceldesc ?? '');

  /** What every change of the report has in common; `arrived` tells from its new flags that the service has it. */
  const change = (arrived: (flags: ReportFlags) => boolean) => ({
    look: (quiet: CallOptions) => findIn(ask(quiet), (reply) => arrived(reply.data ?? {}) && reply),
    async reread() {
      const answer = await ask({ failure: 'silent' });
      if (answer.ok) take(answer.reply.data);
    },
    changed: () => fire('zor/views/market_activity/market_summaryreport_list', 'updateList', { query: true }),
  });
  function summary_cancle() {
    if (flags.peek().iscancancel !== '1') return refuse();
    return submit({
      ...change(({ iscancancel }) => iscancancel !== '1'),
      question: '是否确认取消提交？',
      post: withdraw,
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
  return { flags, button, take, refuse, change, foot };
}
