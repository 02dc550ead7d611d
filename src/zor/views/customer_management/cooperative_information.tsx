/** How a key account has worked with the maker: its level and its purchases year by year, its vehicles, the visits. */
import { computed } from '@preact/signals';
import { color7, color8 } from '../../../common/charts/colours';
import { type Chart, ChartPanel } from '../../../common/charts/panel';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Card, Empty, Page } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { makeDetail } from '../../customer_management/detail';
import { levelTip, yearLine } from '../../customer_management/history';
import type { ToldCooperation, VisitRow } from '../../customer_management/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/cooperative_information': { params: { VKAID: string } };
  }
}

type RowOf<List extends 'vehicleList' | 'authList'> = NonNullable<ToldCooperation[List]>[number];

const { VKAID = '' } = paramsOf('zor/views/customer_management/cooperative_information');
const cooperation = makeDetail(() => call('/KeyAccountVisit/GetKADetailForCooperation', { VKAID }));

const levels = computed<Chart>(() => {
  const years = cooperation.data.value?.levelList ?? [];
  const codes = years.map(({ levelCode = '' }) => levelCode);
  return [...yearLine(years, codes, color7), levelTip(years)];
});
const sales = computed<Chart>(() => {
  const years = cooperation.data.value?.salesVolumeList ?? [];
  const counts = years.map(({ value = '' }) => value);
  return yearLine(years, counts, color8);
});

const vehicles: Column<RowOf<'vehicleList'>>[] = [
  { head: '品系', cell: 'VSERIES' },
  { head: '车型', cell: 'VMODEL' },
  { head: '驱动', cell: 'VDRIVE' },
  { head: '马力', cell: 'VPOWER' },
  { head: '数量', cell: 'NCOUNT' },
  { head: '购车年份', cell: 'VYEAR' },
];
const authorisations: Column<RowOf<'authList'>>[] = [
  { head: '档案', cell: 'VFILENAME' },
  { head: '建档日期', cell: 'DCREATE' },
  { head: '授权', cell: 'VAUTHNAME' },
  { head: '有效期至', cell: 'DVALID' },
];
const visits: Column<VisitRow>[] = [
  { head: '拜访日期', cell: 'DVISIT', width: 104 },
  { head: '拜访人', cell: 'VVISITERNAME' },
  { head: '拜访目的', cell: 'VVISITAIM' },
  { head: '状态', cell: 'VFINISHSTATENAME' },
];
const goDetail = ({ ID }: VisitRow) =>
  openEMPWindow('zor/views/customer_management/editVisit', { vVisitID: ID, editType: '02', preview: '1' });

interface TableProps<Row> {
  title: string;
  columns: Column<Row>[];
  rows?: Row[];
  onRow?: (row: Row) => void;
}
const Table = <Row,>({ title, rows, ...table }: TableProps<Row>) => (
  <Card title={title}>{rows?.length ? <WideTable {...table} rows={rows} /> : <Empty />}</Card>
);

screen('zor/views/customer_management/cooperative_information', {
  settings: zorSettings,
  initLoading: cooperation.load,
  view: () => (
    <Page>
      <Read of={cooperation}>
        {(detail) => (
          <>
            <Card title="客户级别">
              <ChartPanel chart={levels} label="历年客户级别" />
            </Card>
            <Card title="购车数">
              <ChartPanel chart={sales} label="历年购车数" />
            </Card>
            {detail.vAchievement && (
              <Card title="合作成果">
                <div class="row row-tall">
                  <p>{detail.vAchievement}</p>
                </div>
              </Card>
            )}
            <Table title="车辆分布" columns={vehicles} rows={detail.vehicleList} />
            <Table title="建档与授权" columns={authorisations} rows={detail.authList} />
            <Table title="拜访记录" columns={visits} rows={detail.visitList} onRow={goDetail} />
          </>
        )}
      </Read>
    </Page>
  ),
});
