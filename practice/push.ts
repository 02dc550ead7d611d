import type { PushPayload } from '../src/common/push';

const sent: PushPayload[] = [];
let waiting: (() => void)[] = [];

/** Sends a message to every workbench that is open. */
export function sendPush(payload: PushPayload): void {
  sent.push(payload);
  for (const go of waiting) go();
  waiting = [];
}

/** Waits for messages after the first `heard` ones. Whoever asks without that number only learns the present one. */
export async function pushesAfter(heard: string | null) {
  const from = heard ? Number(heard) : sent.length;
  if (heard && sent.length <= from)
    await new Promise<void>((go) => {
      waiting.push(go);
      // Without a message the answer comes after 25 seconds, and the workbench asks again.
      setTimeout(go, 25000).unref();
    });
  return { count: sent.length, payloads: sent.slice(from) };
}
