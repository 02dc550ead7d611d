/** A message about the region's business; the VINs in it lead to where the vehicles are. */
import { screen } from '../../../common/screen';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { MessagePage } from '../../messages/message_page';
import type { MessageParams } from '../../messages/messages';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/southeast_business/message_info': { params: MessageParams };
  }
}

const message = paramsOf('zor/views/southeast_business/message_info');

screen('zor/views/southeast_business/message_info', {
  view: () => (
    <MessagePage
      {...message}
      onLink={({ text }) =>
        openEMPWindow('zor/views/tracking_delivery/tracking_delivery_location', { vVin: text.trim() })
      }
    />
  ),
});
