import { errorText, logDebug } from './log';
import { phone } from './phone';

/** @outside "1" while a recording runs; there is one at a time. */
export let isRecording: '0' | '1' = '0';
let ending = new AbortController();

/**
 * Records until `doStopRecord`. `success` gets the file's path then, `failure` the reason once the user has read it.
 * `begun` is told when the microphone listens: the phone may have to ask the user first.
 */
export async function doStartRecord(
  success: (path: string) => unknown,
  failure: (error: unknown) => unknown,
  begun: () => unknown,
): Promise<void> {
  logDebug(`isRecording=${isRecording}`);
  if (isRecording === '1') return;
  isRecording = '1';
  const own = (ending = new AbortController());
  // By then a newer recording may run.
  const ended = () => {
    if (ending === own) isRecording = '0';
  };
  let path: string;
  try {
    logDebug('开始录音');
    const recording = await phone.sound.record('_doc/tmp/audio/');
    own.signal.addEventListener('abort', recording.stop);
    if (own.signal.aborted) recording.stop();
    else begun();
    path = await recording.file;
  } catch (error) {
    ended();
    await phone.dialogs.alert(`调用录音失败: ${errorText(error)}`);
    failure(error);
    return;
  }
  ended();
  logDebug(`录音成功结束:${path}`);
  success(path);
}

export function doStopRecord(): void {
  logDebug(`doStopRecord  ${isRecording}`);
  ending.abort();
  isRecording = '0';
}
