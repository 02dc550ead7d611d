/** Narrows the list of cost records. */
import { computed, signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import type { Entry } from '../../../common/ui/entries';
import { FilterPage } from '../../../common/ui/filter_page';
import { SelectRow } from '../../../common/ui/list_pop';
import { makeOptions, OptionsRow } from '../../../common/ui/options_row';
import { Card, FieldRow } from '../../../common/ui/pieces';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import type { FilterDealer } from '../../tco/dealers';
import { GetTCOSaleTypeList, offered, transportTypes } from '../../tco/lists';
import type { TcoFilter } from '../../tco/record';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tco/customer_filter': { params: { filterdata: TcoFilter; dealerlist?: FilterDealer[] } };
  }
}

const { filterdata, dealerlist } = paramsOf('zor/views/tco/customer_filter');
const onlyDealer = dealerlist?.length === 1 ? dealerlist[0]!.vdealercode : undefined;
const dealers = (dealerlist ?? []).map(({ vdealercode: code = '', vdealername = '' }) => ({
  code,
  text: `${vdealername}（${code}）`,
}));

const customerCode = signal('');
const dealerCode = signal('');
const saleType = signal('');
const transportType = signal<string[]>([]);
const types = makeOptions(GetTCOSaleTypeList);
const transports = makeOptions(transportTypes);

/** Shows the filter in force. @outside The reset button does so too, and doesn't empty the fields. */
function reset() {
  customerCode.value = filterdata?.vCUSTOMERCODE ?? '';
  dealerCode.value = onlyDealer ?? filterdata?.vDealerCode ?? '';
  saleType.value = filterdata?.vTCOSaleType ?? '';
  transportType.value = filterdata?.vTRANSPORTTYPE ? [filterdata.vTRANSPORTTYPE] : [];
}
reset();

/** A code with its name from the list; until the list is loaded, the code stands for the name. */
const named = (entries: readonly Entry[] | undefined, code: string) =>
  code ? (entries?.find((entry) => entry.code === code) ?? { code, text: code }) : null;
const dealer = computed(() => named(dealers, dealerCode.value));
const type = computed(() => named(types.entries.value, saleType.value));

function confirm() {
  fireOpener('reSearch', {
    vCUSTOMERCODE: customerCode.peek(),
    vDealerCode: dealerCode.peek(),
    vTCOSaleType: saleType.peek(),
    vTRANSPORTTYPE: transportType.peek()[0] ?? '',
  });
  closeWindow();
}

screen('zor/views/tco/customer_filter', {
  settings: zorSettings,
  initLoading: () => Promise.all([transports.load(), types.load()]),
  view: () => (
    <FilterPage onReset={reset} onConfirm={confirm}>
      <Card>
        <FieldRow label="客户代码" value={customerCode} />
        <SelectRow
          label="经销商"
          entries={dealers}
          chosen={dealer.value}
          locked={Boolean(onlyDealer)}
          onPick={({ code }) => {
            dealerCode.value = code;
          }}
          cancel="全部"
          onCancel={() => {
            dealerCode.value = '';
          }}
        />
        <SelectRow
          label="TCO车型"
          entries={offered(types)}
          chosen={type.value}
          onPick={({ code }) => {
            saleType.value = code;
          }}
          cancel="全部"
          onCancel={() => {
            saleType.value = '';
          }}
        />
        <OptionsRow label="运输类型" of={transports} value={transportType} one />
      </Card>
    </FilterPage>
  ),
});
