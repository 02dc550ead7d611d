/** Registers this phone for a user: first the name and a password, then a gesture. */
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { SwitchRow } from '../../../common/ui/form_rows';
import { Button, Card, FieldRow, Page } from '../../../common/ui/pieces';
import { biSettings } from '../../bi_app_settings';
import { goOn } from '../../legacy/credentials';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Register/register_personal_information': object;
  }
}

document.title = '注册个人信息';
const username = signal('');
const password = signal('');
const readable = signal(false);

function next() {
  if (!username.peek()) return phone.dialogs.toast('请输入真实姓名');
  if (!password.peek()) return phone.dialogs.toast('请输入密码');
  return goOn('bi/views/Register/register_set_gesture', { username: username.peek(), password: password.peek() });
}

screen('bi/views/Register/register_personal_information', {
  settings: biSettings,
  view: () => (
    <Page title="个人信息">
      <Card>
        <FieldRow label="姓名" value={username} placeholder="真实姓名" autocomplete="name" />
        <FieldRow
          label="密码"
          value={password}
          type={readable.value ? 'text' : 'password'}
          placeholder="密码"
          autocomplete="new-password"
          autocapitalize="off"
        />
        <SwitchRow
          label="显示密码"
          on={readable.value}
          onSwitch={(on) => {
            readable.value = on;
          }}
        />
      </Card>
      <Button kind="main" onTap={next}>
        下一步
      </Button>
    </Page>
  ),
});
