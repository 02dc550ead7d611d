import { phone } from '../phone';
import { Page } from './pieces';
import type { States } from './states';
import { startPlay } from './voice_player';
import { makeRecorder, RecorderCard } from './voice_recorder';

phone.sound.record = async () => ({ file: new Promise(() => {}), stop: () => {} });
phone.sound.play = async () => ({ duration: 65, position: 21, ended: new Promise(() => {}), stop: () => {} });

const recorder = (started = false) => {
  const of = makeRecorder(() => {});
  if (started) setTimeout(of.toggle);
  return (
    <Page title="王振东的录音">
      <RecorderCard of={of} />
    </Page>
  );
};

export default {
  recorder: () => recorder(),
  recording: () => recorder(true),
  player: () => {
    setTimeout(() => startPlay('_doc/audio/1.amr'));
    return recorder();
  },
} satisfies States;
