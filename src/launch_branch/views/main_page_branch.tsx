/** The home of second-tier outlets and spare-parts centres. It is only opened with a connection. */
import { groups, mainMenu } from '../../common/launch/menu';
import { type MainScreen, modules } from '../../common/launch/menu_modules';
import { writelog } from '../../common/log';
import { olderPushMessageReceive } from '../../common/push';
import { screen } from '../../common/screen';
import { branchSettings } from '../branch_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_branch/views/main_page_branch': MainScreen;
  }
}

screen('launch_branch/views/main_page_branch', {
  settings: branchSettings,
  ...mainMenu({
    name: '青衡',
    appName: branchSettings.vAppName,
    modules: [modules.ZOR],
    codeOf: ({ transcode }) => transcode,
    paramsOf: ({ vpageparams }) => ({ MenuParam: vpageparams }),
    passesMode: true,
    mine: 'launch_branch/views/mine',
    messages: 'zor/views/sys_main/main_message_dealer',
    webview: 'launch_dealer/views/commonWebview',
    countPath: '/SysCommon/GetMessageCountDealer',
    listenToPush: olderPushMessageReceive,
    // The phone's log tells what an outlet was granted.
    built() {
      for (const [at, group] of groups.entries()) writelog(`菜单${at}`, JSON.stringify(group));
    },
  }),
});
