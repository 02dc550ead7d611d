/** A page of the web inside the maker's edition. */
import { outsidePage, type WebviewParams } from '../../common/launch/hand_over';
import { screen } from '../../common/screen';
import { mfrsSettings } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/commonWebview': { params: WebviewParams };
  }
}

screen('launch_mfrs/views/commonWebview', { settings: mfrsSettings, ...outsidePage() });
