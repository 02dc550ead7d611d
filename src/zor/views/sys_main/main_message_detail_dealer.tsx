/** A message to a dealer or an outlet. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { MessagePage } from '../../messages/message_page';
import type { MessageParams } from '../../messages/messages';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sys_main/main_message_detail_dealer': { params: MessageParams & { messageType: 'remind' | 'notice' } };
  }
}

const { messageType, ...message } = paramsOf('zor/views/sys_main/main_message_detail_dealer');

screen('zor/views/sys_main/main_message_detail_dealer', {
  view: () => <MessagePage {...message} whole={messageType === 'notice'} />,
});
