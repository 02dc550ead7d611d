import './editor.css';
import type { Signal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { phone } from '../../common/phone';
import { askBeforeLeaving } from '../../common/ui/leave';
import { Button, Card, Page } from '../../common/ui/pieces';

const most = 500;

interface EditorProps {
  title: string;
  text: Signal<string>;
  /** What the user is told when the text is empty. */
  empty: string;
  onDone: () => void;
}
/** A whole screen for a longer text. */
export const Editor = ({ title, text, empty, onDone }: EditorProps) => {
  const back = useMemo(() => {
    const first = text.peek();
    return askBeforeLeaving(() => text.peek() !== first, '是否放弃已填写的内容？');
  }, []);
  return (
    <Page
      title={title}
      onBack={back}
      foot={
        <Button kind="main" onTap={() => (text.value ? onDone() : phone.dialogs.toast(empty))}>
          确定
        </Button>
      }
    >
      <Card>
        <label class="editor">
          <textarea
            value={text}
            maxLength={most}
            placeholder={`请输入${title}`}
            aria-label={title}
            onInput={({ currentTarget }) => {
              text.value = currentTarget.value;
            }}
          />
          <small>
            {text.value.length}/{most}
          </small>
        </label>
      </Card>
    </Page>
  );
};
