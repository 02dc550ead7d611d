/** A message to the maker's staff. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { MessagePage } from '../../messages/message_page';
import type { MessageParams } from '../../messages/messages';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sys_main/main_message_detail_mfrs': { params: MessageParams };
  }
}

const message = paramsOf('zor/views/sys_main/main_message_detail_mfrs');

screen('zor/views/sys_main/main_message_detail_mfrs', {
  view: () => <MessagePage {...message} />,
});
