/** A new gesture for the sign-in. */
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { biSettings } from '../../bi_app_settings';
import { changePassword } from '../../legacy/credentials';
import { drawTwice } from '../../legacy/pattern';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/Setting/setting_gesture': object;
  }
}

document.title = '设置手势密码';
const Drawing = drawTwice((pattern) => changePassword('bi/views/Setting/setting_modify_gesture', 'G', pattern));

screen('bi/views/Setting/setting_gesture', {
  settings: biSettings,
  view: () => (
    <Page title="手势密码">
      <Drawing />
    </Page>
  ),
});
