import { readRecord, removeRecord, writeRecord } from '../../common/settings';

/** Until the next message may be sent, and until its code no longer counts. */
const pause = 60_000;
const validity = 90 * 60_000;

/** What the phone knows of the last message to a customer; his visits share it. */
export function verificationOf(customer: string) {
  const pauseKey = `${customer}sendMessageTime`;
  const codeKey = `${customer}saveMessageTime`;
  /** A record whose time is over is removed, too. */
  const isOver = (key: string, time?: number) => {
    const over = !time || time <= Date.now();
    if (over) removeRecord(key);
    return over;
  };
  return {
    pausedUntil() {
      const time = readRecord<number>(pauseKey) ?? 0;
      return isOver(pauseKey, time) ? 0 : time;
    },
    keep(local_code: string) {
      writeRecord(codeKey, { time: Date.now() + validity, local_code });
      writeRecord(pauseKey, Date.now() + pause);
    },
    isRight(code: string) {
      const kept = readRecord<{ time: number; local_code: string }>(codeKey);
      return !isOver(codeKey, kept?.time) && !!code && code === kept!.local_code;
    },
  };
}
