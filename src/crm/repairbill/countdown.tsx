import './countdown.css';
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { dFormat } from '../../common/dates';
import { Row, Tag } from '../../common/ui/pieces';
import { askService } from '../service';
import type { BillRecord } from './bill';
import { phaseOf } from './states';

/** What is left of the time that the service gives the bill's phase. It asks once for each record that it is shown. */
export function CountdownRow({ bill }: { bill: BillRecord }) {
  /** Seconds; null while nobody knows. */
  const left = useSignal<number | null>(null);
  const failed = useSignal(false);
  const tries = useSignal(0);
  const phase = phaseOf({ state: bill.vStatus, type: bill.vServiceType });

  useEffect(() => {
    left.value = null;
    failed.value = false;
    if (!phase) return;
    let ticker: ReturnType<typeof setInterval> | undefined;
    let gone = false;
    askService('/BillTest/RepairBillQueryRemaining', { vBillNo: bill.vBillNo ?? '' }, { failure: 'alert' }).then(
      (answer) => {
        if (gone) return;
        const { dNow, dRemaining } = (answer.ok && answer.reply.vData) || {};
        const seconds = Math.round(Number(dRemaining) - Number(dNow));
        failed.value = Number.isNaN(seconds);
        if (failed.value) return;
        // Counted by the clock: a phone that slept in a pocket has not lost a second.
        const end = Date.now() + seconds * 1000;
        const tick = () => {
          left.value = Math.max(0, Math.round((end - Date.now()) / 1000));
          if (left.value === 0) clearInterval(ticker);
        };
        ticker = setInterval(tick, 1000);
        tick();
      },
    );
    return () => {
      gone = true;
      clearInterval(ticker);
    };
  }, [bill, tries.value]);

  if (!phase) return null;
  if (failed.value)
    return (
      <Row label={`${phase}：`} onTap={() => tries.value++}>
        重新获取
      </Row>
    );
  const seconds = left.value;
  const [hours, minutes, rest] =
    seconds === null
      ? ['--', '--', '--']
      : [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(dFormat);
  return (
    <Row label={`${phase}：`}>
      <span class="countdown">
        <b class={seconds === 0 ? 'is-over' : ''}>
          {hours}时{minutes}分{rest}秒
        </b>
        {seconds === 0 && <Tag kind="wrong">超时</Tag>}
      </span>
    </Row>
  );
}
