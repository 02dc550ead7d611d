/** The certificates that the salesmen have photographed. */
import { certificateList } from '../../../common/certificates/list';
import { screen } from '../../../common/screen';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/ocr/certificates_list': { events: { refreshPage: undefined } };
  }
}

screen('zuv/views/ocr/certificates_list', {
  settings: zuvSettings,
  ...certificateList('zuv/views/ocr/certificates_upload'),
});
