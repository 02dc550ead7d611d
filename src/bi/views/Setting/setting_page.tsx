/** @outside The older dashboard's settings: another gesture, another password, out. */
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { Button, Card, Entry, Page } from '../../../common/ui/pieces';
import { closeWindow, fireOpener, openEMPWindow } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import { Person } from '../../legacy/sign_in';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Setting/setting_page': object;
  }
}

function leave() {
  fireOpener('refresh');
  closeWindow();
}
phone.windows.onBack(leave);

screen('bi/views/Setting/setting_page', {
  settings: biSettings,
  view: () => (
    <Page title="设置" onBack={leave}>
      <Person />
      <Card>
        <Entry title="手势登录密码修改" onTap={() => openEMPWindow('bi/views/Setting/setting_modify_gesture')} />
        <Entry title="登录密码修改" onTap={() => openEMPWindow('bi/views/Setting/setting_land_password')} />
      </Card>
      <Button kind="danger" onTap={() => phone.app.restart()}>
        退出登录
      </Button>
    </Page>
  ),
});
