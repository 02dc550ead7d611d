import { type Check, firstFailed } from '../checks';
import { phone } from '../phone';
import type { Answer, CallOptions, Reply } from '../requests';
import { askUser, tellUser } from './message_box';
import { showMissing } from './missing_row';

type Show = 'box' | 'toast' | 'alert' | ((text: string) => unknown);

interface Submission<R> {
  /** In the form's order: the first that fails is told, and nothing is sent. */
  checks?: readonly Check[];
  /** How a failed check is told. */
  warn?: Show;
  question?: string;
  /** Sends it, with `quiet` among the options of its `call`: what became of it is told here. */
  post: (quiet: CallOptions) => Promise<Answer<R>>;
  /** How the end is told. */
  show?: Show;
  /** How a refusal is told, where it differs. */
  refusal?: Show;
  /** What must not wait until the user has read the text, such as taking over the new record's id. */
  saved?: (reply: R & Reply) => void;
  /** What the user reads when it is done. */
  done?: string | ((reply: R & Reply) => string);
  /** Then: events to other windows, closing this one. */
  after?: (reply: R & Reply) => void;
  /** Nobody knows whether it counts: once the user has read so, the screens show what the service has. */
  lost?: () => void;
}

const unsure = '服务器可能已经收到本次提交，请先核对，以免重复提交。';
let running = false;

/**
 * Takes a form to its service. One at a time: until its end has been read, another tap does nothing and the back key
 * waits. The form keeps what was typed, so that a refused one can be mended and sent again.
 */
export async function submit<R = Reply>(submission: Submission<R>): Promise<void> {
  if (running) return;
  running = true;
  try {
    await run(submission);
  } finally {
    running = false;
  }
}

async function run<R>(submission: Submission<R>) {
  const { checks = [], warn, question, post, show, refusal = show, saved, done, after, lost } = submission;
  const failed = firstFailed(checks);
  if (failed) {
    showMissing(failed);
    return tell(failed[1], warn);
  }
  if (question && !(await askUser(question))) return;
  const release = phone.windows.onBack(() => phone.dialogs.toast('正在提交，请稍候'));
  const answer = await post({ failure: 'silent' }).finally(release);
  if (!answer.ok && answer.end === 'lost') {
    await tell(`${answer.text}\n${unsure}`, show);
    return lost?.();
  }
  if (!answer.ok) return tell(answer.text, refusal);
  const reply = answer.reply as R & Reply;
  saved?.(reply);
  if (done) await tell(typeof done === 'string' ? done : done(reply), show);
  after?.(reply);
}

async function tell(text: string, show: Show = 'box') {
  if (typeof show === 'function') return show(text);
  if (show === 'box') return tellUser(text);
  if (show === 'alert') return phone.dialogs.alert(text, 'zu青衡');
  phone.dialogs.toast(text);
}
