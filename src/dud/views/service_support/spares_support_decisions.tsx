/** The region chooses the way by which one part is supplied, with its stocks in sight. */
import '../../service_support/parts.css';
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { tellUser } from '../../../common/ui/message_box';
import { Button, Card, Page, Row, TextRow } from '../../../common/ui/pieces';
import { closeWindow, fireOpener, openEMPWindow, paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, operator } from '../../service';
import { returned, routes, routeText } from '../../service_support/parts';
import type { PartsRequest } from '../../service_support/services';
import { StockEntry } from '../../service_support/stock';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/spares_support_decisions': {
      params: {
        /** @outside */
        data: PartsRequest;
        vBillNo: string;
        vSpaID: string;
        nSpaname: string;
        nQty: string;
        nCrossAreaQty: string;
        vRouteIdeal: string;
        vRouteReality: string;
        vRemark: string;
      };
    };
  }
}

const folder = 'dud/views/service_support';
const part = paramsOf(`${folder}/spares_support_decisions`);
const { vBillNo = '', vSpaID = '' } = part;
/** The chosen route: at first an earlier decision, else what was proposed, else the first of all. */
const route = signal(part.vRouteReality || part.vRouteIdeal || '01');
const remark = signal(part.vRemark ?? '');

const stocks = wholeList({
  fetch: () => askSupport('/sup/app/getInventoryDataList', { ...operator(), vBillNo, vSpaID }),
  read: ({ data }) => data,
});
/** The number of stores that are shown before the user unfolds the list. */
const few = 2;
const unfolded = signal(false);

function decide(vRouteReality: string) {
  const statusDesc = routeText(vRouteReality);
  fireOpener('refreshData', { vSpaID, txtRemark: remark.value, vRouteReality, statusDesc });
  closeWindow();
}
/** A part that was returned before comes with a route that isn't among those to choose from. */
const confirm = () =>
  routes.some(({ code }) => code === route.value) ? decide(route.value) : tellUser('请选择调件线路');

screen('dud/views/service_support/spares_support_decisions', {
  settings: dudSettings,
  initLoading: () => stocks.refresh(),
  view: () => (
    <Page
      title="调件决策"
      foot={
        <>
          <Button kind="danger" onTap={() => decide(returned)}>
            退回此件
          </Button>
          <Button kind="main" onTap={confirm}>
            确定
          </Button>
        </>
      }
    >
      <Card title={part.nSpaname}>
        <Row label="配件编号">{vSpaID}</Row>
        <Row label="需求数量">{part.nQty}</Row>
        <Row label="跨区数量">{part.nCrossAreaQty}</Row>
        <Row label="支持轨迹" hint="" onTap={() => openEMPWindow(`${folder}/support_trajectory`, { vBillNo })} />
      </Card>
      <Card
        title="库存情况"
        note={
          <Button small onTap={() => openEMPWindow(`${folder}/inventory_detail`, { vBillNo, vSpaID })}>
            库存明细
          </Button>
        }
      >
        {stocks.rows.value.slice(0, unfolded.value ? undefined : few).map((stock, at) => (
          <StockEntry key={at} of={stock} />
        ))}
        {stocks.rows.value.length > few && (
          <button
            type="button"
            class="stock-fold"
            onClick={() => {
              unfolded.value = !unfolded.value;
            }}
          >
            {unfolded.value ? '收起' : '显示全部'}
          </button>
        )}
        <ListEnd of={stocks} empty="各区域都没有库存" />
      </Card>
      <div class="card" role="radiogroup" aria-label="调件线路">
        {routes.map(({ code, text, note }) => (
          <button
            key={code}
            type="button"
            class="route"
            role="radio"
            aria-checked={route.value === code}
            onClick={() => {
              route.value = code;
            }}
          >
            <b>{text}</b>
            <small>{note}</small>
          </button>
        ))}
      </div>
      <Card>
        <TextRow label="备注" value={remark} placeholder="联系人、取件地点等" />
      </Card>
    </Page>
  ),
});
