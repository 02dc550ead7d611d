/** Takes the reason for an objection, a return or a cancellation. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { Editor } from '../../service_support/editor';

export interface Reason {
  value: string;
  /** What the reason is for, as the opener numbers it; it gets the number back. */
  flag: number;
}
declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/reason_description': {
      /** `value`: a reason that could not be sent. */
      params: { flag: number; value?: string };
    };
  }
}

const { flag = 0, value = '' } = paramsOf('dud/views/service_support/reason_description');
const text = signal(value);

screen('dud/views/service_support/reason_description', {
  settings: dudSettings,
  view: () => (
    <Editor
      title="原因说明"
      text={text}
      empty="原因不能为空!"
      onDone={() => {
        fireOpener('refreshProblemDesData', { value: text.value, flag });
        closeWindow();
      }}
    />
  ),
});
