/** Hands leads to a telemarketing specialist. Who had them before loses them, which needs a reason in words. */
import { signal } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { fromDictionary } from '../../../common/ui/entries';
import { makeOptions, OptionsRow } from '../../../common/ui/options_row';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import type { LeadFilter } from '../../clue/filter';
import { leadStamp } from '../../clue/lead_form';
import { specialists } from '../../clue/specialists';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/clue/dispatch_dispatch': {
      /** The leads, and in the same order their stamps. */
      params: { clueList: string[]; dtstamps: string[]; filterD: LeadFilter };
    };
  }
}

const { clueList = [], dtstamps = [], filterD } = paramsOf('zuv/views/clue/dispatch_dispatch');
/** The list was filtered for leads that already have a specialist. */
const again = filterD?.vdistribute[0] === '1';
/** The only reason for a lead's first assignment; it is ticked by itself. */
const firstTime = '00';

const saler = signal<string[]>([]);
const reason = signal<string[]>([]);
const content = signal('');
const persons = makeOptions(specialists);
const reasons = makeOptions(
  fromDictionary('VAllotType', ({ code }) => (code === firstTime) !== again, 'box'),
  (entries) => {
    if (!again) reason.value = entries.map(({ code }) => code);
  },
);

const dispatchClue = () =>
  submit({
    checks: [
      [!saler.value.length, '请选择电话营销专员!'],
      [!reason.value.length, '请选择分配原因'],
      // @outside Blanks alone pass as a description.
      [again && !content.value, '请输入原因描述'],
    ],
    post: (quiet) =>
      call(
        '/Clue/DispatchClues',
        {
          vTelSaler: saler.value.join(),
          vClueId: clueList.join(),
          vReasons: reason.value.join(),
          vContent: content.value,
          updDTstamp: dtstamps.join(),
        },
        quiet,
      ),
    // The leads are handed out together, so the first one's stamp shows whether it has happened.
    proof: leadStamp(clueList[0], dtstamps[0]),
    changed: () => fireOpener('reSearch', filterD),
    done: '分配成功！',
    after: () => closeWindow(),
  });

screen('zuv/views/clue/dispatch_dispatch', {
  settings: zuvSettings,
  async initLoading() {
    // One after the other: of two at once, the first answer would uncover the form.
    await persons.load();
    await reasons.load();
  },
  view: () => (
    <Page
      title="分配电话营销专员"
      foot={
        <Button kind="main" onTap={dispatchClue}>
          确定
        </Button>
      }
    >
      <Card>
        <OptionsRow label="电话营销专员" required one of={persons} value={saler} />
        <OptionsRow label="分配原因" required one of={reasons} value={reason} />
        <TextRow label="原因描述" required={again} placeholder="请填写您的原因描述" value={content} />
      </Card>
    </Page>
  ),
});
