/** The dealers of an office in the country's east or west, or of all its offices. */
import { paramsOf } from '../../../common/windows';
import { type DealerEvents, type DealerParams, dealerList } from '../../area/dealers';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/area/detail_dealer': { params: DealerParams & { vAreaCode?: string }; events: DealerEvents };
  }
}

const opened = paramsOf('bi/views/area/detail_dealer');

dealerList('bi/views/area/detail_dealer', {
  opened,
  title: opened.vBusiOffce || '东部-全部商代处',
  path: '/SalQuery/GetAreaDealerDetailN',
  fields: { vAreaCode: opened.vAreaCode || '东部' },
});
