/** Before the gesture changes, the password shows who holds the phone. */
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { biSettings } from '../../bi_app_settings';
import { passwordSignIn } from '../../legacy/sign_in';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Setting/setting_modify_gesture': object;
  }
}

const Check = passwordSignIn('State', 'bi/views/Setting/setting_gesture', {
  placeholder: '请先确认原密码',
  button: '校验',
});

screen('bi/views/Setting/setting_modify_gesture', {
  settings: biSettings,
  view: () => (
    <Page title="修改密码">
      <Check />
    </Page>
  ),
});
