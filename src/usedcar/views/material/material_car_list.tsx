/** The appraised trucks that need photos. */
import { dayIn } from '../../../common/dates';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { List } from '../../../common/ui/list';
import { Page, SearchRow } from '../../../common/ui/pieces';
import { searchedList } from '../../../common/ui/searched_list';
import { openEMPWindow } from '../../../common/windows';
import { AppraisedEntry } from '../../appraisal/appraised_entry';
import type { AppraisedRow } from '../../appraisal/services';
import { usedCarSettings } from '../../usedcar_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/material/material_car_list': {
      events: {
        /** The screen with a truck's photos was closed. */
        refresh1: undefined;
      };
    };
  }
}

const { text, list, search } = searchedList({
  fetch: (vSelect, page) => call('/Material/GetMaterialList', { vSelect, rows: 20, page }),
  // The service sends a time stamp; the list and the screen with the photos both take it as a day.
  read: ({ datalist }) => datalist?.map((row) => ({ ...row, CREATEON: dayIn(row.CREATEON) })),
});

const open = ({ VASSEBILLNO = '', VASSEBILLNOM, VBUYCHANNEL, CREATEON }: AppraisedRow) =>
  openEMPWindow('usedcar/views/material/material_collection', {
    vAsseBillno: VASSEBILLNO,
    vAsseBillnom: VASSEBILLNOM,
    cCancel: VBUYCHANNEL,
    createOn: CREATEON,
  });

screen('usedcar/views/material/material_car_list', {
  settings: usedCarSettings,
  initLoading: search,
  on: { refresh1: search },
  view: () => (
    <Page title="照片采集" top={<SearchRow value={text} placeholder="搜索车型、底盘号、评估单号" onSearch={search} />}>
      <List
        of={list}
        empty="没有需要采集照片的车辆"
        row={(truck) => (
          <AppraisedEntry key={truck.VASSEBILLNO} of={truck} on={truck.CREATEON} onTap={() => open(truck)}>
            {truck.VLICENSETAG && <span>{truck.VLICENSETAG}</span>}
          </AppraisedEntry>
        )}
      />
    </Page>
  ),
});
