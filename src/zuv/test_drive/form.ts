import { makeFields } from '../../common/ui/fields';
import { newForm } from './record';

/** The test drive that the form screen holds. */
export const { fields, set, now } = makeFields(newForm);
