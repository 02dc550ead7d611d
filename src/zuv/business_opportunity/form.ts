import { getUserInfo } from '../../common/settings';
import { makeFormState } from './form_state';
import { newForm } from './record';

/** The opportunity that this window edits. */
export const { fields, saved, set, fill, now, onStep } = makeFormState(newForm(getUserInfo(), new Date()));
