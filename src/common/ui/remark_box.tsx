import { signal } from '@preact/signals';
import { phone } from '../phone';
import { openBox } from './message_box';

/** Asks for a photo's remark. The box stays, with what was typed, until `save` says that it is safe. */
export function askRemark(first = '', required: boolean, save: (text: string) => unknown): void {
  const text = signal(first);
  let saving = false;
  const answer = async (button: number) => {
    if (button === 1) return close();
    if (saving) return;
    if (required && !text.value.trim()) return phone.dialogs.toast('请维护上传附件原因说明！');
    saving = true;
    const saved = await save(text.value);
    saving = false;
    if (saved) close();
  };
  const close = openBox(
    <label class="box-field">
      <strong>原因说明</strong>
      <textarea
        value={text}
        placeholder="请输入原因"
        maxLength={50}
        onInput={(event) => {
          text.value = event.currentTarget.value;
        }}
      />
    </label>,
    ['储存', '取消'],
    answer,
  );
}
