import { formDraft } from '../../common/ui/draft';
import { makeFields } from '../../common/ui/fields';
import { type Form, newForm } from './record';

/** The test drive that the form screen holds. */
export const { fields, set, now } = makeFields(newForm);
/** The driving licence, its number and its photo, never lies on the phone. */
export const draft = formDraft(fields, ['VCertificateNo', 'vAttachmentSec']);

/** Takes what a service says. What the user has changed meanwhile stays as he wants it. */
export function fill(change: Partial<Form>): void {
  const typed = draft.typed();
  draft.fill(() => set(Object.fromEntries(Object.entries(change).filter(([name]) => !(name in typed)))));
}
