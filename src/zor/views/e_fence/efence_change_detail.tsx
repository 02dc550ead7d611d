/** One change of a fence: where its centre was, and where it is to be. */
import type { Point } from '../../../common/coordinates';
import { Place } from '../../../common/map/place';
import { screen } from '../../../common/screen';
import { FactRows, known } from '../../../common/ui/fact_rows';
import { Card, LongRow, Page, Row } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { pointIn } from '../../e_fence/fence';
import type { FenceChange } from '../../e_fence/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/e_fence/efence_change_detail': { params: { info: string } };
  }
}

const { info } = paramsOf('zor/views/e_fence/efence_change_detail');
const change: FenceChange = JSON.parse(info || '{}');
const before = pointIn(change.VCENTER);
const after = pointIn(change.VUPDATECENTER);

/** @outside A city that is its own province is named twice here, and only once where fences are set. */
const Address = ({ of }: { of: Point | null }) =>
  of && (
    <Place {...of} twice unknown="">
      正在解析..
    </Place>
  );

screen('zor/views/e_fence/efence_change_detail', {
  settings: zorSettings,
  view: () => (
    <Page title={change.VBRANCHNAMESHORT}>
      <Card>
        <Row label="原围栏地址">
          <Address of={before} />
        </Row>
        <Row label="新围栏地址">
          <Address of={after} />
        </Row>
        <FactRows of={known({ 申请人: change.VAPPLYNAME, 申请时间: change.DAPPLYTIME })} />
        <LongRow label="变更原因">{change.VREASON}</LongRow>
      </Card>
    </Page>
  ),
});
