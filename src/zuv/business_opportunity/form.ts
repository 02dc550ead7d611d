import { getUserInfo } from '../../common/settings';
import { formDraft } from '../../common/ui/draft';
import { makeFormState } from './form_state';
import { type Change, identityNames, newForm } from './record';

/** The opportunity that this window edits. */
const state = makeFormState(newForm(getUserInfo(), new Date()));
export const { fields, saved, set, now, onStep } = state;

export const draft = formDraft(Object.fromEntries(Object.entries(fields).filter(([name]) => !identityNames.has(name))));
/** Sets what comes from the services by itself: nothing that the user would miss. */
export const fill = (change: Change) => draft.fill(() => state.fill(change));
