/** What was scanned at a dealer's outlet: arrivals, settlements, sales. */
import { screen } from '../../../common/screen';
import { tellUser } from '../../../common/ui/message_box';
import { Row } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { type LogParams, makeLog } from '../../operator_log/log';
import { getBussinessInfo, operatorId } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/operator_log/operator_log2': { params: LogParams };
  }
}

const { BRANCHID: vStorageID = '', BRANCHNAME: storageName = '' } = getBussinessInfo() ?? {};
const log = makeLog({
  typeID: '-2',
  given: paramsOf('zor/views/operator_log/operator_log2'),
  nOperatorID: operatorId(),
  place: () => ({ vStorageID, storageName }),
  openDetail: (detail) => openEMPWindow('zor/views/operator_log/operator_log_detail2', detail),
});

screen('zor/views/operator_log/operator_log2', {
  settings: zorSettings,
  initLoading() {
    log.start();
    if (!operatorId()) tellUser('获取ZOR操作员ID失败!');
    log.list.restart();
  },
  view: () => log.view(<Row label="网点">{storageName}</Row>),
});
