import { encodeAmr } from '../src/shell/sound/amr';
import { practiceSound } from '../src/shell/sound/practice_sound';

export const seconds = 6;
/**
 * A recording of somebody who speaks, as Base64 text. It is made at the start: later the services can't load the sound
 * engine.
 */
export const voice = Buffer.from(await (await encodeAmr(practiceSound(seconds))).arrayBuffer()).toString('base64');
