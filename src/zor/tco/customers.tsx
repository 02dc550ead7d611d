import { signal } from '@preact/signals';
import { ListFilter } from 'lucide-preact';
import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import { asReceived } from '../../common/services';
import { List, pagedList } from '../../common/ui/list';
import { withMask } from '../../common/ui/mask';
import { Button, Entry, Facts, IconButton, Page, Tag } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { zorSettings } from '../zor_app_settings';
import { dealersOf, type FilterDealer, viewer } from './dealers';
import { noFilter, type TcoFilter, type TcoRecord } from './record';

export interface ListEvents {
  reSearch: TcoFilter;
  /** @outside The record that was saved. The list only needs to know that it has to read its rows again. */
  reEdit: TcoRecord;
}

const size = 10;

/** The customers' cost records. On the second of these screens ("add") the user can also make and save records. */
export function customersScreen(id: 'zor/views/tco/customer_list' | 'zor/views/tco/customer_list_add') {
  const vsource = id === 'zor/views/tco/customer_list_add' ? 'add' : 'edit';
  const own = viewer();
  let dealerlist: FilterDealer[] | undefined;
  const filterdata = signal(noFilter);
  const records = pagedList({
    size,
    delay: 600,
    fetch: (pageNum) =>
      call('/TCO/GetTCOInfoList', { ...filterdata.peek(), pageNum, pageCount: size, ...own }, { failure: 'toast' }),
  });
  /** Opens a stored record, or with `null` a new one. */
  const openRecord = (DETAILDATA: TcoRecord | null) =>
    openEMPWindow('zor/views/tco/customer_detail', { DETAILDATA, ...own, vsource });

  screen(id, {
    settings: zorSettings,
    async initLoading() {
      records.pull();
      dealerlist = await withMask(dealersOf(own));
    },
    on: {
      reSearch(filter) {
        filterdata.value = filter;
        records.restart();
      },
      reEdit: () => records.restart(),
    },
    view: () => (
      <Page
        title="客户TCO"
        right={
          <IconButton
            icon={ListFilter}
            label="筛选"
            on={Object.values(filterdata.value).some(Boolean)}
            onTap={() => openEMPWindow('zor/views/tco/customer_filter', { filterdata: filterdata.value, dealerlist })}
          />
        }
        foot={
          vsource === 'add' && (
            <Button kind="main" onTap={() => openRecord(null)}>
              新增客户
            </Button>
          )
        }
      >
        <List
          of={records}
          empty="暂无TCO客户"
          row={(record) => (
            <Entry
              key={record.ID}
              title={record.VCUSTOMERNAME}
              tags={record.VTRANSPORTTYPEDESC && <Tag>{record.VTRANSPORTTYPEDESC}</Tag>}
              onTap={() => openRecord(asReceived(record))}
            >
              <Facts of={{ 客户代码: record.VCUSTOMERCODE, 公司: record.VCONAME, 车型: record.VTCOSALETYPENAME }} />
            </Entry>
          )}
        />
      </Page>
    ),
  });
}
