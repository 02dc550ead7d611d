import { signal } from '@preact/signals';
import { screen } from '../../common/screen';
import { formDraft } from '../../common/ui/draft';
import { SwitchRow } from '../../common/ui/form_rows';
import { Button, Card, Page } from '../../common/ui/pieces';
import { fireOpener, paramsOf } from '../../common/windows';
import type { Attachment } from '../attachments';
import { dudSettings } from '../dud_app_settings';
import { askSupport, operator, supportUser } from '../service';
import { lines } from '../steps';
import { ProblemCards } from './problem_cards';
import { type FormParams, hasFiles, requestForm } from './requests';
import { makeAttachments, type VoiceNote } from './uploads';

export interface FeedbackScreen {
  /** The application, and what the expert has answered before. */
  params: FormParams & { vProblemDes: string; vAttaDataList: Attachment[] };
  events: { refreshProblemDesData: { vProblemDes: string }; refreshVoiceData: VoiceNote };
}
interface FeedbackTexts {
  title: string;
  label: string;
  hint: string;
  /** Where the switch starts. */
  solved: boolean;
  empty: string;
}
type FeedbackId = `dud/views/service_support/feedback_${'plan' | 'unsolve'}_details_`;

/** An expert answers a request for technical support. */
export function feedbackScreen(id: FeedbackId, { title, label, hint, solved, empty }: FeedbackTexts): void {
  const params = paramsOf(id);
  const { vBillNo = '', vProblemDes = '', vAttaDataList } = params;
  const text = signal(vProblemDes);
  const isSolved = signal(solved);
  const attachments = makeAttachments({
    category: '02',
    key: vBillNo,
    vBillNo,
    given: vAttaDataList,
    removed: () => fireOpener('refreshData'),
  });

  const draft = formDraft({ text, isSolved });
  const form = requestForm(params, draft);

  async function send() {
    if (!(await attachments.goesWithoutUnsent())) return;
    const vAttaListID = attachments.newIds();
    const vContent = text.value;
    const vType = isSolved.value ? '1' : '0';
    await form.send({
      checks: [[!vContent && !vAttaListID.length, empty]],
      post: (request, quiet) =>
        askSupport('/sup/app/feedbackScheme', { ...operator(), ...request, vContent, vType, vAttaListID }, quiet),
      // Several experts answer one request.
      isMine: ({ datalist3 = [] }) =>
        datalist3.some(
          ({ nExpertId, vSolve, vSolveDes, datalist4 }) =>
            nExpertId === String(supportUser().id) &&
            vSolve === vType &&
            lines(vSolveDes) === vContent &&
            hasFiles(datalist4, vAttaListID),
        ),
      saved: attachments.linked,
      done: '操作成功！',
    });
  }

  screen<FeedbackId>(id, {
    settings: dudSettings,
    initLoading() {
      form.start();
      return attachments.restore();
    },
    on: {
      refreshProblemDesData(answer) {
        text.value = answer.vProblemDes;
      },
      refreshVoiceData: attachments.addVoice,
    },
    view: () => (
      <Page
        title={title}
        foot={
          <Button kind="main" onTap={send}>
            提交反馈
          </Button>
        }
      >
        {draft.strip()}
        <Card>
          <SwitchRow
            label="问题已解决"
            on={isSolved.value}
            onSwitch={(on) => {
              isSolved.value = on;
            }}
          />
        </Card>
        <ProblemCards label={label} hint={hint} text={text} attachments={attachments} />
      </Page>
    ),
  });
}
