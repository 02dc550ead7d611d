import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { firstFailure } from '../../common/checks';
import { dayText, format } from '../../common/dates';
import { phone } from '../../common/phone';
import { DateRange, makeDateRange } from '../../common/ui/date_range';
import type { Entry as Choice } from '../../common/ui/entries';
import { List, wholeList } from '../../common/ui/list';
import { SelectRow } from '../../common/ui/list_pop';
import { tellUser } from '../../common/ui/message_box';
import { Card, Code, Entry, Facts, Page, SearchRow, Tag } from '../../common/ui/pieces';
import { closeWindow, openPage } from '../../common/windows';
import type { ScanPlace } from '../car_scan/entry';
import type { LogRow, QueryType } from '../car_scan/services';
import { vinField } from '../reference';
import { GetOperteLog, logChecks, showLogFailure } from '../scancode';

/** What a log is opened with. The scanner for warehouses adds the warehouse. */
export interface LogParams {
  /** @outside Each log knows its own. */
  typeID: '-1' | '-2';
  nOperatorID: string;
  /** The scanner that opened the log, and that the log goes back to. */
  lastPageID: string;
  lastPageUrl: string;
}
/** What the single scans of one vehicle are opened with. */
export interface DetailParams {
  /** @outside */
  typeID: LogParams['typeID'];
  vVin: string;
  nOperatorID: string;
  vStorageID: string;
  /** @outside */
  storageName: string;
  queryTypeVal: QueryType;
}

type TypeChoice = Choice & { code: QueryType };
const queryTypes: Record<LogParams['typeID'], TypeChoice[]> = {
  '-1': [
    { code: '-1', text: '全部' },
    { code: '0', text: '入库' },
    { code: '1', text: '出库' },
  ],
  '-2': [
    { code: '-2', text: '全部' },
    { code: '2', text: '到货确认' },
    // @outside With this blank.
    { code: '3', text: '结算 ' },
    { code: '4', text: '零售' },
  ],
};

const ScanFacts = ({ of: row }: { of: LogRow }) => (
  <Facts of={{ 车型: row.vProductName, 操作人: row.vOperator, 时间: row.dOprt }} />
);

interface LogOptions {
  typeID: LogParams['typeID'];
  given: Partial<LogParams>;
  nOperatorID: string;
  place: () => { vStorageID: string; storageName: string };
  /** The place with which the scanner is opened again. */
  back?: () => ScanPlace;
  openDetail: (detail: DetailParams) => unknown;
}
/** The vehicles that were scanned for one place. The log replaces the scanner; leaving the log opens it again. */
export function makeLog({ typeID, given, nOperatorID, place, back, openDetail }: LogOptions) {
  const types = queryTypes[typeID];
  /** @outside The log begins with the vehicles that came in, and not with all. */
  const type = signal<TypeChoice | null>(types[1]!);
  const vin = signal('');
  const range = makeDateRange({ start: [format(new Date(), 'yyyy-MM-01'), dayText()] });
  const query = () => ({
    vVin: vin.peek(),
    nOperatorID,
    dBegin: range.begin.peek(),
    dEnd: range.end.peek(),
    vQueryType: type.peek()!.code,
    ...place(),
    vDetailSign: '0' as const,
  });
  /** The last search that was sent: the user may have changed the choices above the rows since. */
  let asked = query();
  const list = wholeList({
    fetch() {
      asked = query();
      return GetOperteLog(asked);
    },
  });

  /** A search that the phone refuses, such as one without a date, leaves the rows as they are. */
  function search() {
    const refusal = firstFailure(logChecks(query()));
    if (refusal) showLogFailure(refusal);
    else list.refresh();
  }

  /** Part of the keys under which the phone keeps the scanner that the log goes back to. */
  const memory = typeID === '-1' ? 'operlog' : 'operlog2';
  const [idKey, urlKey] = [`cache.${memory}_LastPageID`, `cache.${memory}_LastPageUrl`];
  function rememberScanner() {
    const { lastPageID, lastPageUrl = '' } = given;
    if (lastPageID) {
      phone.store.set(idKey, lastPageID);
      phone.store.set(urlKey, lastPageUrl);
    } else if (!phone.store.get(idKey)) tellUser('丢失lastPageID参数!');
  }
  async function leave() {
    const scanner = phone.store.get(urlKey);
    const opened = scanner && (await openPage(scanner, { ...back?.() }));
    // An opened scanner covers the log, which then closes without sliding.
    closeWindow(undefined, opened ? { slide: 0 } : undefined);
  }
  function lookDetail({ vVin = '' }: LogRow) {
    const { vStorageID, storageName, vQueryType: queryTypeVal } = asked;
    return openDetail({ typeID, vVin, nOperatorID, vStorageID, storageName, queryTypeVal });
  }

  return {
    list,
    start() {
      phone.windows.onBack(leave);
      rememberScanner();
    },
    view: (choosePlace: ComponentChildren) => (
      <Page
        title="操作记录"
        onBack={leave}
        top={
          <>
            <Card>
              {choosePlace}
              <SelectRow label="操作类型" entries={types} chosen={type} />
              <DateRange of={range} />
            </Card>
            <SearchRow
              value={vin}
              placeholder="VIN码，可只输后8位"
              {...vinField(vin)}
              onSearch={search}
              button="查询"
            />
          </>
        }
      >
        <List
          of={list}
          empty="这段时间没有符合条件的扫码记录"
          row={(row) => {
            const isMany = Number(row.nCount) > 1;
            return (
              <Entry
                key={row.vVin}
                title={row.vVin}
                tags={<Tag>{isMany ? `${row.nCount}次` : row.vOprtTypeName}</Tag>}
                onTap={isMany ? () => lookDetail(row) : undefined}
              >
                <ScanFacts of={row} />
              </Entry>
            );
          }}
        />
      </Page>
    ),
  };
}

/** All that was scanned of one vehicle. */
export function makeLogDetail({ vVin = '', nOperatorID = '', vStorageID = '', queryTypeVal }: Partial<DetailParams>) {
  const list = wholeList({
    fetch: () =>
      GetOperteLog({
        vVin,
        nOperatorID,
        dBegin: '',
        dEnd: '',
        vQueryType: queryTypeVal!,
        vStorageID,
        vDetailSign: '1',
      }),
  });
  return {
    initLoading: () => list.restart(),
    view: () => (
      <Page title={<Code>{vVin}</Code>}>
        <List
          of={list}
          row={(row, at) => (
            <Entry key={at} title={row.vOprtTypeName}>
              <ScanFacts of={row} />
            </Entry>
          )}
        />
      </Page>
    ),
  };
}
