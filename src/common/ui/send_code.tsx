import { signal } from '@preact/signals';
import { Button } from './pieces';

const pause = 60;
/** What the button says: the seconds left, or that a code may be sent once more. */
const left = signal(0);
const text = signal('发送验证码');

function countDown() {
  left.value -= 1;
  text.value = left.value > 0 ? `${left.value} 秒后重发` : '重新发送';
  if (left.value > 0) setTimeout(countDown, 1000);
}

/** Has a code sent to the user's phone; the next one has to wait a minute. `onSend` tells whether it went out. */
export const SendCode = ({ onSend }: { onSend: () => Promise<boolean> }) => (
  <Button
    small
    disabled={left.value > 0}
    onTap={async () => {
      if (!(await onSend())) return;
      left.value = pause;
      setTimeout(countDown, 1000);
    }}
  >
    {text}
  </Button>
);
