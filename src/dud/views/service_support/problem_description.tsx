/** Takes the text of an application or a feedback, and hands it back as one line. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { Editor } from '../../service_support/editor';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/problem_description': {
      params: { vProblemDes: string; vTitle?: string };
    };
  }
}

const { vProblemDes = '', vTitle = '问题描述' } = paramsOf('dud/views/service_support/problem_description');
const text = signal(vProblemDes);

screen('dud/views/service_support/problem_description', {
  settings: dudSettings,
  view: () => (
    <Editor
      title={vTitle}
      text={text}
      empty="问题描述不能为空!"
      onDone={() => {
        // @outside The lines are joined without a blank between them.
        fireOpener('refreshProblemDesData', { vProblemDes: text.value.replaceAll('\n', '') });
        closeWindow();
      }}
    />
  ),
});
