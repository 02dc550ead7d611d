/** The dealer edition's home: the menu that the services granted to the user. */
import { Bell, CircleUserRound, LayoutGrid } from 'lucide-preact';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import type { MenuGroup, MenuItem } from '../../common/settings';
import { Badge, Card, Icon, IconButton, Page } from '../../common/ui/pieces';
import { openPage, paramsOf } from '../../common/windows';
import { dealerSettings } from '../zuv_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_dealer/views/main_page_dealer': { params: { netMode: string; menulist: MenuGroup[] } };
  }
}

const { netMode, menulist = [] } = paramsOf('launch_dealer/views/main_page_dealer');

const jumpPage = (item: MenuItem) =>
  openPage(item.vpageurl, {
    MenuParam: item.vpageparams,
    menucode: item.transcode,
    menuname: item.nodename,
    PageMode: netMode,
  });

let presses = 0;
function regBackEvent() {
  phone.windows.onBack(() => {
    presses += 1;
    setTimeout(() => {
      presses = 0;
    }, 1000);
    if (presses > 1) phone.app.quit();
    else phone.dialogs.toast('再按一次退出应用');
  });
}

screen('launch_dealer/views/main_page_dealer', {
  settings: dealerSettings,
  initLoading: regBackEvent,
  view: () => (
    <Page
      title="青衡"
      left={<IconButton icon={Bell} label="消息" onTap={() => {}} />}
      right={<IconButton icon={CircleUserRound} label="我的" onTap={() => {}} />}
    >
      {menulist.map((group) => (
        <Card key={group.nodename} title={group.nodename}>
          <div class="menu">
            {group.menusub.map((item) => (
              <button key={item.nodecode} type="button" onClick={() => jumpPage(item)}>
                <span class="glyph">
                  <Icon icon={LayoutGrid} />
                </span>
                {item.nodename}
                {item.tip ? <Badge>{item.tip}</Badge> : null}
              </button>
            ))}
          </div>
        </Card>
      ))}
    </Page>
  ),
});
