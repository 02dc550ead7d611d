/** Before the password changes, the gesture shows who holds the phone. */
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { biSettings } from '../../bi_app_settings';
import { gestureSignIn } from '../../legacy/sign_in';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Setting/setting_land_password': object;
  }
}

document.title = '手势登录';
const Check = gestureSignIn('State', 'bi/views/Setting/setting_modify_password');

screen('bi/views/Setting/setting_land_password', {
  settings: biSettings,
  view: () => (
    <Page title="登录">
      <Check />
    </Page>
  ),
});
