import { signal } from '@preact/signals';
import type { ComponentChild } from 'preact';
import type { Answer } from '../../common/requests';
import { type Entry, entriesOf } from '../../common/ui/entries';
import { List, wholeList } from '../../common/ui/list';
import { SelectRow } from '../../common/ui/list_pop';
import { Card, Entry as ListEntry, Page, Row, Tabs, Tag } from '../../common/ui/pieces';
import { fireOpener, openEMPWindow } from '../../common/windows';
import type { BillStatus, ExceptionQuery } from './checks';
import { kindTabs, type VehicleKind } from './kinds';
import type { ExceptionVehicle, ReviewedGroup } from './services';
import { Fact } from './vehicle';

/** The lists that lead a reviewer to a vehicle's photos: first offices, dealers or warehouses, then vehicles. */

/** The period and status that the reviewer chooses on the first screen, and that all further lists use. */
export interface ReviewPeriod {
  /** Days, as "yyyy-MM-dd". */
  beginData: string;
  endData: string;
  vStatus: BillStatus;
}
export const statuses: (Entry & { code: BillStatus })[] = [
  { code: '00', text: '未提交' },
  { code: '01', text: '待审核' },
  { code: '02', text: '审核通过' },
  { code: '03', text: '审核驳回' },
];
export const statusText = (status: BillStatus) => statuses.find(({ code }) => code === status)?.text;

/** All vehicles of dealers, or one kind of them. */
export type KindChoice = '' | VehicleKind;
export const kindChoices: { key: KindChoice; name: string }[] = [{ key: '', name: '全部' }, ...kindTabs];

/** An office, a dealer or a warehouse, with the number of its vehicles that have photos. */
export const Group = ({ name, count, onTap }: { name?: string; count?: string; onTap: () => void }) => (
  <ListEntry title={name} tags={count !== undefined && <Tag>{count} 辆</Tag>} onTap={onTap} />
);

interface ReviewList<Item> {
  title: string;
  /** The label of the row in which the user chooses a place. */
  label: string;
  /** The places to choose from, as JSON: the entries of the list that the user came from. */
  dataList?: string;
  /** The place that the user tapped in that list. */
  now: ReviewedGroup;
  /** The fields that hold a place's code and its name. */
  code: keyof ReviewedGroup;
  name: keyof ReviewedGroup;
  /** Whether the user can choose a kind of vehicles. A warehouse's vehicles have no kinds. */
  kinds?: boolean;
  period: Partial<ReviewPeriod>;
  fetch: (query: ExceptionQuery, place: string) => Promise<Answer<{ datalist?: Item[] }>>;
  row: (item: Item, at: number, place: string) => ComponentChild;
}

export function makeReviewList<Item>(options: ReviewList<Item>) {
  const { title, label, code, name, kinds, fetch, row } = options;
  const { beginData = '', endData = '', vStatus = '01' } = options.period;
  const period: ReviewPeriod = { beginData, endData, vStatus };
  const places = entriesOf<ReviewedGroup>(JSON.parse(options.dataList || '[]'), code, name);
  const place = signal<Entry | null>(entriesOf([options.now], code, name)[0]!);
  const kind = signal<KindChoice>('');
  const list = wholeList({
    fetch: () =>
      fetch(
        { vCheckType: kinds ? kind.peek() : '04', vBeginTime: beginData, vEndTime: endData, vStatus },
        place.peek()!.code,
      ),
  });
  return {
    rows: () => list.rows.peek(),
    period,
    initLoading: () => list.restart(),
    on: {
      refreshData() {
        list.refresh();
        fireOpener('refreshData');
      },
    },
    view: () => (
      <Page title={title} top={kinds && <Tabs active={kind} onChoose={() => list.refresh()} tabs={kindChoices} />}>
        <Card>
          <SelectRow label={label} entries={places} chosen={place} onPick={() => list.refresh()} />
          <Row label="审核状态">{statusText(vStatus)}</Row>
        </Card>
        <List of={list} empty="没有异常照片" row={(item, at) => row(item, at, place.value!.code)} />
      </Page>
    ),
  };
}

const handling = { '00': 'submit', '01': 'review', '02': 'view', '03': 'submit' } as const;

export const VehicleWithPhotos = ({ row, vStatus }: { row: ExceptionVehicle; vStatus: BillStatus }) => {
  const goPicture = () => {
    const { VCHECKTYPE = '', VCHECKBILLNO = '', VVIN = '', NWHID = '', VWHCODE = '', VTARGETCODE = '' } = row;
    return openEMPWindow('zor/views/car_check/review_submit_or_view', {
      vCheckType: VCHECKTYPE,
      vCheckBillNo: VCHECKBILLNO,
      vVin: VVIN,
      NWHID,
      VWHCODE,
      VTARGETCODE,
      handleType: handling[vStatus],
      vAppType: '2',
    });
  };
  return (
    <ListEntry title={row.VVIN} onTap={goPicture}>
      {row.VEXCEPTIONINFO && <p class="facts is-bad">{row.VEXCEPTIONINFO}</p>}
      <div class="facts">
        <Fact name="盘点单号">{row.VCHECKBILLNO}</Fact>
        <Fact name="盘点时间">{row.DCHECK}</Fact>
      </div>
    </ListEntry>
  );
};
