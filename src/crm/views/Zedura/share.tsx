/** Hands an article on to WeChat, above whatever screen asked for it. */
import '../../zedura/zedura.css';
import { Aperture, type LucideIcon, MessageCircle } from 'lucide-preact';
import { errorText, logError } from '../../../common/log';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { hideMask, showMask } from '../../../common/ui/mask';
import { tellUser } from '../../../common/ui/message_box';
import { Icon } from '../../../common/ui/pieces';
import { openSheet, SheetClose } from '../../../common/ui/sheet';
import { settle } from '../../../common/ui/submit';
import { closeWindow, fire, fireOpener } from '../../../common/windows';
import type { SharedPage, ShareService } from '../../../phone/sharing';
import { crmSettings } from '../../crm_app_settings';
import { askSharing, type SharedArticle } from '../../zedura/sharing';
import { thumbnailOf } from '../../zedura/thumbnail';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/Zedura/share': { events: { showPop: SharedArticle } };
  }
}

interface Target {
  name: string;
  icon: LucideIcon;
  scene: SharedPage['scene'];
  vChannel: string;
}
const targets: Target[] = [
  { name: '微信好友', icon: MessageCircle, scene: 'WXSceneSession', vChannel: '01' },
  { name: '微信朋友圈', icon: Aperture, scene: 'WXSceneTimeline', vChannel: '02' },
];
const isIos = phone.device.platform === 'IOS';

/** WeChat, where this phone has it. */
let wechat: ShareService | undefined;
async function findWechat() {
  try {
    wechat = (await phone.sharing.services()).find(({ id }) => id === 'weixin');
  } catch (error) {
    phone.dialogs.alert(`获取分享服务列表失败：${errorText(error)}`);
  }
}

/** The service counts what was handed over, whatever the user then does with it. */
async function count({ userid, article_id, VFORWARDFLAG }: SharedArticle, { vChannel }: Target) {
  const data = { vOperatorID: userid, vDispatchID: article_id, vChannel };
  const answer = await settle({
    post: (quiet) => askSharing('/DuriradCustom/ZARForwardSave', data, { mask: false, ...quiet }),
    proof: { unclear: '网络中断，这次转发可能没有计入转发次数。' },
  });
  if (!answer.ok) await tellUser(answer.text);
  // Only the first forward of an article ("02": none so far) moves it to another tab of the list.
  if ((answer.ok || answer.end === 'lost') && VFORWARDFLAG === '02') fire('crm/views/Zedura/Zedura_list', 'refresh');
}

async function copyLink(article: SharedArticle, target: Target) {
  showMask('正在复制文章链接...');
  try {
    await phone.device.copy(`zu青衡—${article.article_title}${encodeURI(article.article_url)}`);
    showMask('文章链接复制成功,正在打开微信！');
    await count(article, target);
    fireOpener('shareIosSuccess');
  } catch (error) {
    logError('复制文章链接失败', errorText(error));
    phone.dialogs.toast('复制失败，请重试！');
  } finally {
    hideMask();
  }
}

async function shareWeChat(article: SharedArticle, thumb: string, target: Target) {
  if (!wechat) return phone.dialogs.toast('当前环境不支持微信分享操作');
  const { id, description, authenticated } = wechat;
  try {
    if (!authenticated) await phone.sharing.authorize(id);
  } catch (error) {
    // @outside Without this right nothing is shared, and the user is told nothing.
    return logError('微信授权失败', error);
  }
  const counted = count(article, target);
  const page = { href: encodeURI(article.article_url), title: article.article_title, thumb, scene: target.scene };
  const sent = await phone.sharing.send(id, page).then(
    () => '成功！',
    () => '失败！',
  );
  phone.dialogs.toast(`分享到${description}${sent}`);
  await counted;
}

function showPop(article: SharedArticle) {
  let chosen = false;
  async function sharePlatform(target: Target) {
    if (chosen) return;
    chosen = true;
    // An iPhone copies a link only right at the tap, so nothing may be waited for; the copy needs no picture.
    const thumb = isIos ? '' : await thumbnailOf(article.article_imgSrc);
    if (thumb === null) {
      chosen = false;
      return;
    }
    close();
    await (isIos ? copyLink(article, target) : shareWeChat(article, thumb, target));
    closeWindow();
  }
  const close = openSheet(
    (hide) => (
      <>
        <h2>转发到</h2>
        <div class="share-targets">
          {targets.map((target) => (
            <button key={target.scene} type="button" onClick={() => sharePlatform(target)}>
              <i>
                <Icon icon={target.icon} />
              </i>
              {target.name}
            </button>
          ))}
        </div>
        <SheetClose onTap={hide}>取消</SheetClose>
      </>
    ),
    // The window stays until the article has gone out.
    () => chosen || closeWindow(),
    { name: '转发到' },
  );
}

screen('crm/views/Zedura/share', {
  settings: crmSettings,
  initLoading: () => isIos || findWechat(),
  on: { showPop },
});
