import { signal } from '@preact/signals';
import { phone } from '../phone';
import { call } from '../requests';
import { getUserInfo } from '../settings';
import { askUser, ErrorPop } from '../ui/message_box';
import { Button, Card, Hint, Page, TextRow } from '../ui/pieces';

const most = 100;
const content = signal('');

const withoutBlanks = (text: string) => text.replace(/\s/g, '');
function keepShort(text: string): void {
  if (text.length <= most) return;
  phone.dialogs.toast('最多输入100个汉字！');
  content.value = text.slice(0, most);
}

/** Sends an opinion to the maker, in the name of a firm's code. */
async function submit(code: string | undefined, completeurl?: string) {
  if (!content.value) return phone.dialogs.toast('请输入意见反馈！');
  if (!(await askUser('是否提交意见反馈？'))) return;
  const opinion = { VDEALERCODE: code ?? '', VCONTENT: content.value, NPERSONID: getUserInfo().userid };
  const answer = await call('/SysCommon/SaveOpinionInfo', opinion, { completeurl, reply: { message: ['vErrMsg'] } });
  if (!answer.ok) return;
  content.value = '';
  ErrorPop({ message: '提交成功！', btn: ['确定'] });
}

export const FeedbackPage = ({ code, completeurl }: { code: string | undefined; completeurl?: string }) => (
  <Page title="意见反馈">
    <Card>
      <TextRow label="您的意见" value={content} clean={withoutBlanks} onTyped={keepShort} />
    </Card>
    <Hint>
      {content.value.length}/{most}
    </Hint>
    <Button kind="main" onTap={() => submit(code, completeurl)}>
      提交
    </Button>
  </Page>
);
