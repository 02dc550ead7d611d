import { signal } from '@preact/signals';
import { RefreshCw } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { Place } from '../../common/map/place';
import type { Answer } from '../../common/requests';
import { isMarked } from '../../common/services';
import { List, pagedList } from '../../common/ui/list';
import { hideMask, showMask } from '../../common/ui/mask';
import { Button, Card, IconButton, Page, Row, Segments } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import { openEMPWindow } from '../../common/windows';
import {
  type CheckSubject,
  checkPageSize,
  dayOf,
  type FilterSign,
  GetCheckResult,
  GetCheckSettings,
  isBelongForDate,
  UpdateCheckResult,
} from './checks';
import type { CheckedPage, CheckedVehicle } from './services';
import { CheckedEntry, Fact } from './vehicle';

/** One mask for requests that overlap, from the first start to the last reply. */
let running = 0;
async function masked<R>(request: Promise<Answer<R>>): Promise<Answer<R>> {
  if (!running++) showMask();
  const answer = await request;
  if (!--running) hideMask();
  return answer;
}

/** Stands until the phone knows when the place may be checked. The button works meanwhile, and the service decides. */
const unknownPeriod = { exists: true, begin: '', end: '', closed: false };

interface StockCheck {
  /** What is checked now, and its name. */
  subject: () => CheckSubject;
  name: () => string;
  /** Gets each page that was read, for a screen that shows more of it than the vehicles. */
  read?: (page: CheckedPage) => void;
}
interface StockCheckView {
  top?: ComponentChildren;
  /** Which of the place's vehicles are checked, where it isn't all of them. */
  what?: string;
  /** The row that says which place is checked. */
  place: ComponentChildren;
  /** false: the row with the period of the check is left out. */
  dates?: boolean;
  refresh: () => void;
}

/** The check of one place: lists its vehicles, and lets the user confirm the result. */
export function makeStockCheck({ subject, name, read }: StockCheck) {
  const counts = signal<NonNullable<CheckedPage['Info']>>({});
  const filter = signal<FilterSign>('0');
  const period = signal(unknownPeriod);
  let centre = { vLngCenter: '', vLatCenter: '', vRadius: '' };

  const list = pagedList<CheckedVehicle, { data?: CheckedPage }>({
    size: checkPageSize,
    fetch: (nPageIndex) =>
      masked(GetCheckResult({ ...subject(), filterSign: filter.peek(), nPageIndex }, { mask: false })),
    read({ data }) {
      const { vLngCenter = '', vLatCenter = '', vRadius = '', Info, InfoList } = data ?? {};
      centre = { vLngCenter, vLatCenter, vRadius };
      counts.value = Info ?? {};
      read?.(data ?? {});
      return InfoList;
    },
    ended: ({ data }, _page, held) => !data?.InfoList?.length || held >= Number(data.Info?.vTotalRows ?? 0),
  });

  const look = (vehicle: CheckedVehicle) =>
    openEMPWindow('zor/views/car_check/check_vehicle_location', {
      vehicleInfo: {
        ...centre,
        vCheckTitle: name(),
        vVin: vehicle.vVin ?? '',
        vFlag: vehicle.vExceptionFlag ?? '',
        vInfo: vehicle.vExceptionInfo ?? '',
        vLng: vehicle.vLng ?? '',
        vLat: vehicle.vLat ?? '',
        vTime: vehicle.dUpdate ?? '',
      },
    });
  const confirm = () =>
    submit({
      question: '确认提交本次盘点结果？',
      post: (quiet) => masked(UpdateCheckResult(subject(), { ...quiet, mask: false })),
      proof: 'send again',
      done: '盘点成功！',
    });

  return {
    list,
    period,
    /** Reads the list again from the start, with all vehicles instead of a filter. */
    restart() {
      counts.value = {};
      filter.value = '0';
      list.restart();
    },
    /** Asks when the place may be checked. `vWHID`: the id of the warehouse or outlet. */
    async askPeriod(vWHID: string) {
      period.value = unknownPeriod;
      const { vCompanyId, vCheckType } = subject();
      const answer = await masked(GetCheckSettings({ vCompanyId, vCheckType, vWHID }, { mask: false }));
      if (!answer.ok) return;
      const { isExistsWH, vBeginTime = '', vEndTime = '' } = answer.reply.data ?? {};
      const exists = isMarked(isExistsWH);
      const closed = !exists || !isBelongForDate(new Date(), vBeginTime, vEndTime);
      period.value = { exists, begin: vBeginTime, end: vEndTime, closed };
    },
    view({ top, what = '', place, dates, refresh }: StockCheckView) {
      const { vCheckNum, vRightNum, vExceptionNum } = counts.value;
      const { exists, begin, end, closed } = period.value;
      return (
        <Page
          title="库存盘点"
          right={<IconButton icon={RefreshCw} label="刷新" onTap={refresh} />}
          top={top}
          foot={
            <Button kind="main" disabled={closed} onTap={confirm}>
              提交{what}盘点
            </Button>
          }
        >
          <Card>
            {place}
            {dates !== false && (begin || end) && (
              <Row label="盘点时间">
                {dayOf(begin)} 至 {dayOf(end)}
              </Row>
            )}
            {closed && <Row label="盘点状态">{exists ? '不在盘点时间内' : '未设置盘点'}</Row>}
          </Card>
          <Segments
            active={filter}
            onChoose={() => list.restart()}
            tabs={[
              { key: '0', name: '全部', count: vCheckNum ?? '-' },
              { key: '1', name: '正常', count: vRightNum ?? '-' },
              { key: '2', name: '异常', count: vExceptionNum ?? '-', bad: true },
            ]}
          />
          <List
            of={list}
            empty="没有车辆"
            row={(row) => <Vehicle key={row.vVin} row={row} onTap={() => look(row)} />}
          />
        </Page>
      );
    },
  };
}

const Vehicle = ({ row, onTap }: { row: CheckedVehicle; onTap: () => void }) => (
  <CheckedEntry
    vin={row.vVin}
    bad={row.vExceptionFlag === '1'}
    why={`异常信息：${row.vExceptionInfo ?? ''}`}
    onTap={onTap}
  >
    <div class="facts">
      <span>{row.vStatus}</span>
      <Fact name="人距仓库：" unit=" km">
        {row.nPersonMile}
      </Fact>
      <Fact name="车距仓库：" unit=" km">
        {row.nVehicleMile}
      </Fact>
      <Fact name="坐标更新时间：">{row.dUpdate}</Fact>
    </div>
    <div class="facts">
      <Fact name="车辆位置：">
        <Place lng={row.vLng} lat={row.vLat}>
          {row.vLocationName}
        </Place>
      </Fact>
    </div>
  </CheckedEntry>
);
