/** A message to the maker's staff. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { MessagePage } from '../../messages/message_page';
import type { MessageParams } from '../../messages/messages';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sys_main/main_message_detail_mfrs': { params: MessageParams };
  }
}

const message = paramsOf('zor/views/sys_main/main_message_detail_mfrs');

screen('zor/views/sys_main/main_message_detail_mfrs', {
  settings: zorSettings,
  view: () => <MessagePage {...message} />,
});
