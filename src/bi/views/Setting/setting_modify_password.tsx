/** A new password for the sign-in. @outside The page has the same heading as the registration. */
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { Button, Card, FieldRow, Page } from '../../../common/ui/pieces';
import { biSettings } from '../../bi_app_settings';
import { changePassword } from '../../legacy/credentials';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Setting/setting_modify_password': object;
  }
}

document.title = '修改密码';
const password = signal('');
const again = signal('');

function change() {
  if (!password.peek()) return phone.dialogs.toast('请输入密码');
  if (!again.peek()) return phone.dialogs.toast('请确认密码');
  if (password.peek() !== again.peek()) return phone.dialogs.toast('两次密码不一致');
  return changePassword('bi/views/Setting/setting_land_password', '01', password.peek());
}

screen('bi/views/Setting/setting_modify_password', {
  settings: biSettings,
  view: () => (
    <Page title="个人信息">
      <Card>
        <FieldRow label="新密码" value={password} type="password" placeholder="密码" autocomplete="new-password" />
        <FieldRow label="确认密码" value={again} type="password" placeholder="再次确认" autocomplete="new-password" />
      </Card>
      <Button kind="main" onTap={change}>
        修改密码
      </Button>
    </Page>
  ),
});
