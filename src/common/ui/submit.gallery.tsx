import { signal } from '@preact/signals';
import type { States } from '../../../tools/gallery';
import type { Answer, Reply } from '../requests';
import { leaveQuestion } from './leave';
import { Button, Card, Page, TextRow } from './pieces';
import { submit, type Write } from './submit';

const after = (answer: Answer<Reply>) => () => new Promise<Answer<Reply>>((done) => setTimeout(done, 800, answer));
const done = after({ ok: true, reply: {} });
const refused = after({ ok: false, end: 'refused', text: '该单据已被他人修改，请刷新后重试！', reply: {} });
const lost = after({ ok: false, end: 'lost', text: '网络繁忙[timeout]，请稍后再试！', reply: {} });

/** The button is tapped at once; it can be tapped again. */
const form = (post: typeof done, typed = '客户要求更换', look: Write<Reply>['look'] = async () => true) => {
  const reason = signal(typed);
  const send = () =>
    submit({
      checks: [[!reason.value, '请输入原因！']],
      question: post === done && reason.value ? '是否确认提交？' : undefined,
      post,
      look,
      done: '信息提交成功！',
    });
  setTimeout(send);
  return () => (
    <Page
      title="线索转出"
      onBack={leaveQuestion(() => reason.value, '是否放弃已填写的内容？')}
      foot={
        <Button kind="main" onTap={send}>
          提交
        </Button>
      }
    >
      <Card>
        <TextRow label="原因" required value={reason} />
      </Card>
    </Page>
  );
};
const state = (...of: Parameters<typeof form>) => {
  let view: ReturnType<typeof form> | undefined;
  return () => {
    view ??= form(...of);
    return view();
  };
};

export default {
  'a question first': state(done),
  'a check fails': state(done, ''),
  refused: state(refused),
  'lost, and being looked for': state(lost, undefined, () => new Promise(() => {})),
  'lost, and not there': state(lost, undefined, async () => false),
  'nobody can tell': state(lost, undefined, async () => undefined),
} satisfies States;
