/** Opened unseen after each sign-in: the dashboards then read their lists of choices anew. */
import { clearLocalCacheDict } from '../../common/dictionary';
import { isOnline } from '../../common/launch/module_init';
import { errorText, writelog } from '../../common/log';
import { screen } from '../../common/screen';
import { biSettings } from '../bi_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'bi/views/BIInitPage': { params: { vPageMode: string } };
  }
}

screen('bi/views/BIInitPage', {
  settings: biSettings,
  initLoading() {
    try {
      if (isOnline()) clearLocalCacheDict();
    } catch (error) {
      // @outside This line of the log.
      writelog('记录日志', `子页面：${errorText(error)}`);
    }
  },
});
