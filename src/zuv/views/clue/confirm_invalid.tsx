/** Reports a lead as invalid, with the reason. */
import { signal } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { fromDictionary } from '../../../common/ui/entries';
import { makeOptions, OptionsRow } from '../../../common/ui/options_row';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { type LeadParams, leadStamp } from '../../clue/lead_form';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/clue/confirm_invalid': { params: LeadParams & { vclew: string } };
  }
}

const { vclueId = '', updDTstamp = '', vclew = '', filterD } = paramsOf('zuv/views/clue/confirm_invalid');
const reason = signal<string[]>([]);
const content = signal('');
const reasons = makeOptions(fromDictionary('ClewInvalidReason', undefined, 'box'));

const doConfirmInvalid = () =>
  submit({
    checks: [
      [!reason.value.length, '请选择无效原因!'],
      [!content.value.trim(), '请输入原因描述！'],
    ],
    post: (quiet) =>
      call(
        '/Clue/InvalidConfirm',
        { vclueId, updDTstamp, vclew, vinvalidReason: reason.value.join(), vinvalidContent: content.value },
        quiet,
      ),
    proof: leadStamp(vclueId, updDTstamp),
    changed: () => fireOpener('reSearch', filterD),
    done: '确认无效成功！',
    after: () => closeWindow(),
  });

screen('zuv/views/clue/confirm_invalid', {
  settings: zuvSettings,
  initLoading: reasons.load,
  view: () => (
    <Page
      title="无效原因"
      foot={
        <Button kind="main" onTap={doConfirmInvalid}>
          确定
        </Button>
      }
    >
      <Card>
        <OptionsRow label="无效原因" required one of={reasons} value={reason} />
        <TextRow label="原因描述" required placeholder="请填写您的原因描述" value={content} />
      </Card>
    </Page>
  ),
});
