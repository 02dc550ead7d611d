/** The service stations of one customer, by the first letter of their names. */
import './phone.css';
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { IndexedList } from '../../../common/ui/indexed_list';
import { Card, Page } from '../../../common/ui/pieces';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import type { Station } from '../../repairbill/services';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/phone': { params: { dealerNameList: Station[]; dealerinstID: string } };
  }
}

const { dealerNameList = [], dealerinstID } = paramsOf('crm/views/repairbill/phone');
const stations = signal<(Station & { letter: string })[]>([]);

async function load() {
  const own = dealerNameList.filter(({ nInstID }) => nInstID === dealerinstID);
  if (!own.length) return;
  const { spell } = await import('../../../common/pinyin');
  stations.value = own.map((station) => ({ ...station, letter: spell(station.vDealerName ?? '').letter }));
}

function choose(dealerID = '', dealerName = '') {
  fire('crm/views/repairbill/cost_statistics', 'refreshDealer', { dealerID, dealerName });
  closeWindow();
}
const StationRow = ({ nDealer, vDealerName }: Pick<Station, 'nDealer' | 'vDealerName'>) => (
  <button type="button" class="row station" onClick={() => choose(nDealer, vDealerName)}>
    <span>{vDealerName}</span>
  </button>
);

screen('crm/views/repairbill/phone', {
  initLoading: load,
  view: () => (
    <Page title="服务站名称">
      <Card>
        <StationRow nDealer="0" vDealerName="全部" />
      </Card>
      <IndexedList of={stations.value} height={() => 56} row={StationRow} />
    </Page>
  ),
});
