/** Says, above an article, that its link has been copied. */
import { screen } from '../../../common/screen';
import { closeWindow } from '../../../common/windows';
import { tellCopied } from '../../zedura/sharing';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/Zedura/pop': {
      /** @outside The window hears its text by an event, not by a parameter. */
      events: { showSuccessPop: { title: string } };
    };
  }
}

screen('crm/views/Zedura/pop', { on: { showSuccessPop: ({ title }) => tellCopied(title, () => closeWindow()) } });
