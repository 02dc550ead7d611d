/** @outside A part of another screen that counts the documents waiting for approval whenever it is loaded. */
import { signal } from '@preact/signals';
import { ask } from '../../common/launch/module_init';
import { logError } from '../../common/log';
import { screen } from '../../common/screen';
import { Hint, Page } from '../../common/ui/pieces';
import { fire } from '../../common/windows';
import { approver } from '../approver';
import { menuTips } from '../badges';
import { zrxSettings } from '../zrx_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/background_menutip': object;
  }
}

/** @outside The service's last reply, with a random number behind it, so that the text differs each time. */
const tmpContent = signal('这个是后台页面，页面的大小为011');

/** Asks without `badgeCounts`, which keeps only the counts: the page shows the whole reply. */
async function doRefreshMenuTipMsg() {
  const answer = await ask(...menuTips);
  if (!answer.ok) return logError(`doRefreshMenuTipMsg调用服务端报错：${answer.text}`);
  const { datalist } = answer.reply;
  if (!datalist?.length) return;
  // The cast: a service may leave out fields that the event's type asks for.
  fire('launch_mfrs/views/main_page_mfrs_new', 'doRefreshTipMsg', datalist as never);
  tmpContent.value = JSON.stringify(answer.reply) + Math.random();
}

document.title = '首页角标';
screen('zrx/views/background_menutip', {
  settings: zrxSettings,
  // The screen that this part belongs to loads first.
  initLoading: () => approver && setTimeout(doRefreshMenuTipMsg, 500),
  view: () => (
    <Page>
      <Hint>{tmpContent}</Hint>
    </Page>
  ),
});
