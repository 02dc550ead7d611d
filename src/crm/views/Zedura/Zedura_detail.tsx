/** One article of the article-sharing service, with the way to hand it on. */
import { Share2 } from 'lucide-preact';
import { Loading, showOutside } from '../../../common/launch/hand_over';
import { screen } from '../../../common/screen';
import { IconButton } from '../../../common/ui/pieces';
import { fire, openEMPWindow, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { forSharing } from '../../zedura/articles';
import { copiedText, openShare, type SharedArticle } from '../../zedura/sharing';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/Zedura/Zedura_detail': {
      params: SharedArticle & { /** @outside For the article's own page. */ params?: Record<string, unknown> };
      events: { shareIosSuccess: undefined };
    };
  }
}

const { params, article_url = '', ...article } = paramsOf('crm/views/Zedura/Zedura_detail');

/** The article's page covers this window, so the message gets a window of its own above both. */
async function shareIosSuccess() {
  const pop = 'crm/views/Zedura/pop';
  if (await openEMPWindow(pop, {}, { transparent: true })) fire(pop, 'showSuccessPop', { title: copiedText });
}
const share = () => openShare({ ...(article as SharedArticle), article_url: forSharing(article_url) });

screen('crm/views/Zedura/Zedura_detail', {
  settings: crmSettings,
  initLoading: () => showOutside(article_url, params),
  on: { shareIosSuccess },
  view: () => <Loading title="文章详情" right={<IconButton icon={Share2} label="分享" onTap={share} />} />,
});
