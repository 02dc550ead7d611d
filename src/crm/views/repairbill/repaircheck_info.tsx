/** A reviewed paper, to read. */
import { screen } from '../../../common/screen';
import { Card, LongRow, Page } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { BookedRows, makeReview, reviewTitle } from '../../repairbill/review_paper';
import { hasSheet, isBooked, type PaperKind, waits } from '../../repairbill/reviews';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/repaircheck_info': { params: { vBillNo: string; vType: PaperKind } };
  }
}

const { vBillNo = '', vType = '02' } = paramsOf('crm/views/repairbill/repaircheck_info');
const { reading, Paper } = makeReview(vBillNo, vType);

screen('crm/views/repairbill/repaircheck_info', {
  settings: crmSettings,
  initLoading: reading.load,
  view: () => (
    <Page title={reviewTitle(vType)}>
      <Read of={reading}>
        {({ vData = {} }) => (
          <>
            <Paper of={vData} />
            <Card>
              <LongRow label="申请说明：">{vData.vDlrRemark || '无'}</LongRow>
              <LongRow label="审批说明：">{vData.vAdtRemark || '无'}</LongRow>
              {/* The maker chooses project and items when he decides, so they are shown only after that. */}
              {isBooked(vType, vData) && hasSheet(vData.vStatus) && !waits(vData.vStatus) && <BookedRows of={vData} />}
            </Card>
          </>
        )}
      </Read>
    </Page>
  ),
});
