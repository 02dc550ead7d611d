/** The people of a key account. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Empty, Page } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { makeDetail } from '../../customer_management/detail';
import type { MemberRow } from '../../customer_management/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/institutional_framework': { params: { VKAID: string } };
  }
}

const { VKAID: vKAID = '' } = paramsOf('zor/views/customer_management/institutional_framework');
const framework = makeDetail(() => call('/KeyAccountVisit/GetKADetailForOrganization', { vKAID }));

const columns: Column<MemberRow>[] = [
  { head: '姓名', cell: 'VNAME', width: 72 },
  { head: '部门', cell: 'VDEPT', width: 92 },
  { head: '职位', cell: 'VPOSITION', width: 80 },
  { head: '电话', cell: 'VTEL', width: 108 },
  { head: '决策角色', cell: 'VROLE', width: 100 },
];
const goResume = ({ id = '' }: MemberRow) => openEMPWindow('zor/views/customer_management/resume', { vID: id });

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
