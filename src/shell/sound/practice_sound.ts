import { rate } from './amr';

/** Two soft tones in turn, for as long as somebody would have spoken. */
export const practiceSound = (seconds: number) =>
  Float32Array.from({ length: seconds * rate }, (_, at) => {
    const time = at / rate;
    const swell = Math.sin(Math.PI * ((time * 2) % 1));
    return 0.3 * swell * Math.sin(2 * Math.PI * (time % 1 < 0.5 ? 440 : 554) * time);
  });
