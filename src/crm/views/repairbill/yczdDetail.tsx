/** The partner's remote-diagnosis page for one vehicle. */
import { outsidePage, type WebviewParams } from '../../../common/launch/hand_over';
import { screen } from '../../../common/screen';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/yczdDetail': { params: WebviewParams };
  }
}

screen('crm/views/repairbill/yczdDetail', outsidePage());
