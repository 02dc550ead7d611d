import { makeFields } from '../../common/ui/fields';
import { type Form, newForm } from './record';

/** The test drive that the form screen holds. */
export const { fields, set, now } = makeFields(newForm);

/** What the services have said, without what the user has changed since. */
let told: Form = newForm;
const isChanged = (name: string) => now()[name as keyof Form] !== told[name as keyof Form];

/** Takes what a service says. What the user has changed meanwhile stays as he wants it. */
export function fill(change: Partial<Form>): void {
  const fresh = Object.fromEntries(Object.entries(change).filter(([name]) => !isChanged(name)));
  told = { ...told, ...change };
  set(fresh);
}
/** The appointment that the stored record has. */
export const storedAppointment = () => told.nBookID;
