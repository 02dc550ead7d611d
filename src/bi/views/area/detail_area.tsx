/** What lies behind the figures of an office in the country's east or west. */
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { type DetailEvents, officeDetail } from '../../area/detail';
import type { Shown } from '../../area/shown';
import { question } from '../../question';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/area/detail_area': {
      params: Shown & {
        /** @outside */
        vCompany: string;
        /** "东部" or "西部". */
        vAreaCode: string;
      };
      events: DetailEvents;
    };
  }
}

const opened = paramsOf('bi/views/area/detail_area');
const { vAreaCode = '', vBusiOffce = '', vBusiOffceId } = opened;
const title = `${vAreaCode}-${vBusiOffce}`;
const answer = question('/SalQuery/getAreaAllDateAndType');

officeDetail('bi/views/area/detail_area', {
  opened,
  title,
  answer,
  ask: ({ yDate, vPlaType }) => answer.ask({ yDate, norgid: vBusiOffceId, areaType: vAreaCode, vPlaType }),
  // The dealers' page shows the office's name as its title.
  openDealers: (shown) => openEMPWindow('bi/views/area/detail_dealer', { ...shown, vBusiOffce: title, vAreaCode }),
});
