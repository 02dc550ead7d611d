/** The dealers of an office in the country's east or west, or of all offices there. */
import { call } from '../../../common/requests';
import { paramsOf } from '../../../common/windows';
import { type DealerEvents, type DealerParams, dealerList } from '../../area/dealers';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/area/detail_dealer': { params: DealerParams & { vAreaCode?: string }; events: DealerEvents };
  }
}

const opened = paramsOf('bi/views/area/detail_dealer');
const vAreaCode = opened.vAreaCode || '东部';

dealerList('bi/views/area/detail_dealer', {
  opened,
  title: opened.vBusiOffce || '东部-全部商代处',
  ask: (page, rest) => call('/SalQuery/GetAreaDealerDetailN', { ...page, vAreaCode, ...rest }),
});
