/** @outside The way into the older dashboard: a gesture that is registered for this phone. */
import { screen } from '../../../common/screen';
import { Button, Page } from '../../../common/ui/pieces';
import { openEMPWindow } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import { gestureSignIn } from '../../legacy/sign_in';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Land/land_gesture': object;
  }
}

document.title = '手势登录';
const SignIn = gestureSignIn('status', 'bi/views/Home/home_sales_overview');

screen('bi/views/Land/land_gesture', {
  settings: biSettings,
  view: () => (
    <Page>
      <SignIn />
      <div class="beside">
        <Button kind="plain" onTap={() => openEMPWindow('bi/views/Register/register_personal_information')}>
          注册
        </Button>
        <Button kind="plain" onTap={() => openEMPWindow('bi/views/Land/land_password')}>
          密码登录
        </Button>
      </div>
    </Page>
  ),
});
