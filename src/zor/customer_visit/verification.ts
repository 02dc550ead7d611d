import { phone } from '../../common/phone';
import { readRecord, removeRecord, writeRecord } from '../../common/settings';

/** Until the next message may be sent, and until its code no longer counts. */
const pause = 60_000;
const validity = 90 * 60_000;

/** What the phone knows of the last message to a customer; his visits share it. */
export function verificationOf(customer: string) {
  const pauseKey = `${customer}sendMessageTime`;
  const codeKey = `${customer}saveMessageTime`;
  const timeOf = (key: string, time: unknown) => {
    if (Number(time) > Date.now()) return Number(time);
    removeRecord(key);
    return 0;
  };
  const validUntil = () => timeOf(codeKey, readRecord<{ time: number }>(codeKey)?.time);
  return {
    pausedUntil: () => timeOf(pauseKey, readRecord<number>(pauseKey)),
    /** The code itself lies where the phone keeps passwords. */
    async keep(code: string): Promise<void> {
      await phone.credentials.set(codeKey, code);
      writeRecord(codeKey, { time: Date.now() + validity });
      writeRecord(pauseKey, Date.now() + pause);
    },
    async isRight(code: string): Promise<boolean> {
      if (!validUntil()) {
        await phone.credentials.remove(codeKey);
        return false;
      }
      return !!code && code === (await phone.credentials.get(codeKey));
    },
  };
}
