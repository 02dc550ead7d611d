/** The people of a key account. */
import { screen } from '../../../common/screen';
import { Empty, Page } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { makeDetail } from '../../customer_management/detail';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/institutional_framework': { params: { VKAID: string } };
  }
}

interface Person {
  id: string;
  VNAME: string;
  VDEPT: string;
  VPOSITION: string;
  VTEL: string;
  VROLE: string;
}

const { VKAID: vKAID = '' } = paramsOf('zor/views/customer_management/institutional_framework');
const framework = makeDetail<{ organizationList: Person[] }>('/KeyAccountVisit/GetKADetailForOrganization', { vKAID });

const columns: Column<Person>[] = [
  { head: '姓名', cell: 'VNAME', width: 72 },
  { head: '部门', cell: 'VDEPT', width: 100 },
  { head: '职位', cell: 'VPOSITION', width: 100 },
  { head: '电话', cell: 'VTEL', width: 112 },
  { head: '决策角色', cell: 'VROLE', width: 100 },
];
const goResume = ({ id }: Person) => openEMPWindow('zor/views/customer_management/resume', { vID: id });

screen('zor/views/customer_management/institutional_framework', {
  settings: zorSettings,
  initLoading: framework.load,
  view: () => (
    <Page>
      <Read of={framework}>
        {({ organizationList: people }) =>
          people?.length ? <WideTable columns={columns} rows={people} onRow={goResume} /> : <Empty />
        }
      </Read>
    </Page>
  ),
});
