import { encodeAmr } from '../src/shell/sound/amr';
import { practiceSound } from '../src/shell/sound/practice_sound';

export const seconds = 6;
/**
 * A recording of somebody who speaks, as Base64 text. It is made while the practice services are being loaded: once
 * they run, they can't import the sound engine.
 */
export const voice = Buffer.from(await (await encodeAmr(practiceSound(seconds))).arrayBuffer()).toString('base64');
