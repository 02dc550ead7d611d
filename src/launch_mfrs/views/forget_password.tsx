/** A new password for whoever has forgotten his: a code is sent to his phone and proves who he is. */
import { signal } from '@preact/signals';
import { phone } from '../../common/phone';
import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import { clean } from '../../common/ui/clean';
import { ErrorPop, tellUser } from '../../common/ui/message_box';
import { Button, Card, FieldRow, Hint, Page } from '../../common/ui/pieces';
import { SendCode } from '../../common/ui/send_code';
import { closeWindow } from '../../common/windows';
import { mfrsSettings } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/forget_password': object;
  }
}

const userName = signal('');
const code = signal('');
const pwd = signal('');
const pwd_sec = signal('');

const noName = '用户名不能为空';
const refuse = (message: string) => ErrorPop({ message, btn: ['确定'] });

async function sendCode(): Promise<boolean> {
  if (!userName.value) {
    refuse(noName);
    return false;
  }
  const answer = await call('/SysCommon/GetVerificationCode', { userName: userName.value });
  if (answer.ok) phone.dialogs.toast('验证码发送成功');
  return answer.ok;
}

async function changePWD() {
  const wrong = [
    [!userName.value, noName] as const,
    [!code.value, '验证码不能为空'] as const,
    [!pwd.value, '密码不能为空'] as const,
    [!pwd_sec.value, '确认密码不能为空'] as const,
    [pwd.value.length <= 6, '密码长度必须大于6位'] as const,
    [pwd.value !== pwd_sec.value, '两次新密码输入不一致，请重新输入'] as const,
  ].find(([fails]) => fails);
  if (wrong) return refuse(wrong[1]);
  const asked = { userName: userName.value, resetPWD: pwd.value, confirmCode: code.value };
  const answer = await call('/SysCommon/GetBackUserLogin', asked);
  if (!answer.ok) return;
  await tellUser('密码重置成功，请使用新密码登录。');
  closeWindow();
}

screen('launch_mfrs/views/forget_password', {
  settings: mfrsSettings,
  view: () => (
    <Page title="忘记密码">
      <Card>
        <FieldRow label="用户名" value={userName} clean={clean.code} autocomplete="username" />
        <FieldRow label="验证码" value={code} autocomplete="one-time-code">
          <SendCode onSend={sendCode} />
        </FieldRow>
        <FieldRow label="新密码" value={pwd} type="password" clean={clean.code} autocomplete="new-password" />
        <FieldRow label="确认密码" value={pwd_sec} type="password" clean={clean.code} autocomplete="new-password" />
      </Card>
      <Hint>7 位以上大写字母、数字或下划线，小写自动转为大写</Hint>
      <Button kind="main" onTap={changePWD}>
        提交
      </Button>
    </Page>
  ),
});
