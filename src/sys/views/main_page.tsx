/** @outside A main page with a banner and a line of notices. */
import './main_page.css';
import { Banners, firstBanners, setBanner } from '../../common/launch/banners';
import { screen } from '../../common/screen';
import { Card, Page } from '../../common/ui/pieces';
import { openPage } from '../../common/windows';

declare module '../../common/windows' {
  interface Screens {
    'sys/views/main_page': object;
  }
}

const notices = ['欢迎使用移动工作台', '请在“我的”中查看版本说明', '网络不稳定时，照片会保存在手机上'];
/** A notice's height, as its style has it, and how long it stands still. */
const line = 30;
const rest = 3000;

/** Moves the notices up, pixel by pixel, and rests at each. They stand twice, so the end looks like the beginning. */
function scroll(area: HTMLElement | null) {
  if (!area) return;
  const step = () => {
    if (!area.isConnected) return;
    area.scrollTop = (area.scrollTop + 1) % (notices.length * line);
    setTimeout(step, area.scrollTop % line ? 20 : rest);
  };
  setTimeout(step, rest);
}

screen('sys/views/main_page', {
  // This banner has no picture to fetch: it shows its name.
  initLoading: () => setBanner(firstBanners, async () => null),
  view: () => (
    <Page title="工作台">
      <Banners name="工作台" openPage={openPage} />
      <Card>
        <ul class="notices" ref={scroll}>
          {[...notices, ...notices].map((notice, at) => (
            <li key={at} aria-hidden={at >= notices.length}>
              {notice}
            </li>
          ))}
        </ul>
      </Card>
    </Page>
  ),
});
