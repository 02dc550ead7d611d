/** @outside An old page, meant to count what waits here for the main menu. It only shows a text. */
import { screen } from '../../common/screen';
import { Hint, Page } from '../../common/ui/pieces';

declare module '../../common/windows' {
  interface Screens {
    'crm/views/background_menutip': object;
  }
}

document.title = '首页角标';
screen('crm/views/background_menutip', {
  view: () => (
    <Page>
      <Hint>这个是后台页面，页面的大小为011</Hint>
    </Page>
  ),
});
