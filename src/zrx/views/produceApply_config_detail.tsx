/** How the configuration that a dealer wants built differs from the product as it is. */
import { amountText } from '../../common/money';
import { call } from '../../common/requests';
import { ListEnd, wholeList } from '../../common/ui/list';
import { Page } from '../../common/ui/pieces';
import { type Column, WideTable } from '../../common/ui/wide_table';
import { paramsOf } from '../../common/windows';
import { approvalScreen, approver } from '../approver';
import { norgid } from '../production/application';
import type { ConfigRow } from '../production/services';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/produceApply_config_detail': { params: { nsalb017id: string } };
  }
}

const isOther = ({ VAPPLYCONFIG, VSTANDARDCONFIG }: ConfigRow) => VAPPLYCONFIG !== VSTANDARDCONFIG;
const width = 72;
const columns: Column<ConfigRow>[] = [
  { head: '配置项', cell: 'VITEMNAME', width },
  { head: '申请配置', cell: 'VAPPLYCONFIG', width, colour: (row) => (isOther(row) ? 'warn' : undefined) },
  { head: '标准配置', cell: 'VSTANDARDCONFIG', width },
  { head: '库存车', cell: 'VSTOCKCONFIG', width },
  { head: '差价', cell: ({ NPRICEDIFF }) => amountText(NPRICEDIFF), width },
];

const { nsalb017id = '' } = paramsOf('zrx/views/produceApply_config_detail');
const items = wholeList({
  fetch: () => call('/ZRXService/getProductCompare', { nsalb017id, norgid, ncompanyid: approver?.companyid }),
});

approvalScreen('zrx/views/produceApply_config_detail', {
  initLoading: () => items.restart(),
  view: () => (
    <Page title="配置对比">
      {items.rows.value.length ? <WideTable columns={columns} rows={items.rows.value} /> : <ListEnd of={items} />}
    </Page>
  ),
});
