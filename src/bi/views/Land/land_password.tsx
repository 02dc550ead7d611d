/** The other way into the older dashboard, over the one by gesture. */
import { screen } from '../../../common/screen';
import { Button, Page } from '../../../common/ui/pieces';
import { closeWindow, openEMPWindow } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import { passwordSignIn } from '../../legacy/sign_in';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Land/land_password': object;
  }
}

const SignIn = passwordSignIn('status', 'bi/views/Home/home_sales_overview', { placeholder: '密码', button: '登录' });

screen('bi/views/Land/land_password', {
  settings: biSettings,
  view: () => (
    <Page>
      <SignIn />
      <div class="beside">
        <Button kind="plain" onTap={() => openEMPWindow('bi/views/Register/register_personal_information')}>
          注册
        </Button>
        <Button kind="plain" onTap={() => closeWindow()}>
          手势登录
        </Button>
      </div>
    </Page>
  ),
});
