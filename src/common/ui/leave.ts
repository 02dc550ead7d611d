import { phone } from '../phone';
import type { Answer } from '../requests';
import { closeWindow } from '../windows';
import type { Draft } from './draft';
import { askUser } from './message_box';

/** A way out that asks before unsaved work is lost. Who turns back again while the question stands is not asked twice. */
export function leaveQuestion(
  unsaved: () => unknown,
  question: string,
  leave: () => void = closeWindow,
  btn?: string[],
): () => void {
  let asking = false;
  return async () => {
    if (asking) return;
    asking = true;
    const sure = !unsaved() || (await askUser(question, btn));
    asking = false;
    if (sure) leave();
  };
}

/** The same for the phone's back key. The result belongs to the arrow: `<Page onBack={…}>`. */
export function askBeforeLeaving(unsaved: () => unknown, question: string, leave?: () => void): () => void {
  const back = leaveQuestion(unsaved, question, leave);
  phone.windows.onBack(back);
  return back;
}

/** The question before a save. Who is asked on the way out, and doesn't want to save, leaves. */
export function saveQuestion(question: () => string, save: () => unknown, leave: () => void = closeWindow) {
  let asking = false;
  return async (leaving: boolean) => {
    if (asking) return;
    asking = true;
    const sure = await askUser(question());
    asking = false;
    if (sure) await save();
    else if (leaving) leave();
  };
}

/**
 * The way out of a form that other screens have to hear of. They are told when the user leaves it after a save, also
 * after one without an answer: whoever goes back to see whether it was stored finds fresh lists.
 * @deprecated `submit` does all of it: give it `draft` and `changed`.
 */
export function savingForm(tellOthers: () => void, draft?: Draft) {
  let saved = false;
  const leave = () => {
    draft?.drop();
    if (saved) tellOthers();
    closeWindow();
  };
  phone.windows.onBack(leave);
  /** Sends a save. */
  async function send<R>(post: Promise<Answer<R>>): Promise<Answer<R>> {
    const answer = await post;
    saved ||= answer.ok || answer.end === 'lost';
    if (answer.ok) draft?.drop();
    return answer;
  }
  /** Something else has changed what the others show. */
  const changed = () => {
    saved = true;
  };
  return { leave, send, changed };
}
