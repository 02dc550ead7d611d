/** The check of a dealer's outlet, or of those of its second tier one after the other. */
import { signal } from '@preact/signals';
import { Store } from 'lucide-preact';
import { menuParam } from '../../../common/menu_param';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { SelectRow } from '../../../common/ui/list_pop';
import { Card, Empty, Page } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import type { Branch, Shop } from '../../shop_check/services';
import { makeShopCheck, type ShopCheck } from '../../shop_check/shop_check';
import { roleOf } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/shop_check/one_network': { params: { MenuParam: string } };
  }
}

type BranchChoice = Branch & Entry;
const { vOprtType: vNetWorkType = '' } = menuParam() ?? {};
const ofSecondTier = vNetWorkType === '02';
const chosen = signal<BranchChoice | null>(null);
const check = signal<ShopCheck>();

function show(shop: Shop) {
  check.value = makeShopCheck(shop);
  return check.value.load();
}
function showOwn() {
  const { BUSSINESSID = '', BRANCHCODE = '', BUSSINESSCODE = '' } = roleOf('dea')?.organisation ?? {};
  return show({
    vZorDealerId: BUSSINESSID,
    vNetWorkType,
    vBranchCode: BRANCHCODE,
    vBranchID: '',
    vZorDealerCode: BUSSINESSCODE,
  });
}
function showBranch(branch: BranchChoice) {
  chosen.value = branch;
  const { DEALERID = '', DEALERCODE = '', VBRANCH = '', VBRANCHID = '' } = branch;
  return show({
    vZorDealerId: DEALERID,
    vNetWorkType,
    vBranchCode: VBRANCH,
    vBranchID: VBRANCHID,
    vZorDealerCode: DEALERCODE,
  });
}
const branches = makeReading<BranchChoice[]>(
  async () => {
    const answer = await call('/ShopCheck/GetBranchListForShopCheck', { vBranchType: '1' });
    return answer.ok && entriesOf(answer.reply.datalist, 'VBRANCHID', 'VBRANCHNAMESHORT');
  },
  ([first]) => first && showBranch(first),
);

function Content() {
  if (check.value) return <check.value.View />;
  const none = <Empty icon={Store}>没有需要检核的网点</Empty>;
  return ofSecondTier ? <Read of={branches}>{none}</Read> : none;
}

screen('zor/views/shop_check/one_network', {
  settings: zorSettings,
  initLoading() {
    if (vNetWorkType === '01') return showOwn();
    if (ofSecondTier) return branches.load();
  },
  view: () => (
    <Page
      title="店面检核"
      top={
        chosen.value && (
          <Card>
            <SelectRow label="二级网点" entries={branches.data.value ?? []} chosen={chosen.value} onPick={showBranch} />
          </Card>
        )
      }
    >
      <Content />
    </Page>
  ),
});
