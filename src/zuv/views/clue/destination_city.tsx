/** Hands a lead to dealers of another place. */
import { signal } from '@preact/signals';
import type { Region } from '../../../common/regions';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { type LeadParams, leadStamp } from '../../clue/lead_form';
import { loadProvinces, TargetRow } from '../../clue/target';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/clue/destination_city': { params: LeadParams };
  }
}

const { vclueId = '', updDTstamp = '', filterD } = paramsOf('zuv/views/clue/destination_city');
const target = signal<Region[]>([]);
const remark = signal('');

const turnOutClue = () =>
  submit({
    checks: [
      [!target.value.length, '请选择目标城市'],
      // @outside Blanks alone pass as a description.
      [!remark.value, '请填写您的原因描述'],
    ],
    // @outside `VProvince` takes a city's code too.
    post: (quiet) =>
      call(
        '/Clue/TurnOutClue',
        { vclueId, updDTstamp, vremark: remark.value, VProvince: target.value.at(-1)?.code ?? '' },
        quiet,
      ),
    proof: leadStamp(vclueId, updDTstamp),
    changed: () => fireOpener('reSearch', filterD),
    done: '确认转出成功！',
    after: () => closeWindow(),
  });

screen('zuv/views/clue/destination_city', {
  settings: zuvSettings,
  initLoading: loadProvinces,
  view: () => (
    <Page
      title="目标城市"
      foot={
        <Button kind="main" onTap={turnOutClue}>
          确定
        </Button>
      }
    >
      <Card>
        <TargetRow label="目标城市" required chosen={target} />
        <TextRow label="原因描述" required placeholder="请填写您的原因描述" value={remark} />
      </Card>
    </Page>
  ),
});
