import { encodeAmr } from '../src/shell/sound/amr';
import { practiceSound } from '../src/shell/sound/practice_sound';

export const seconds = 6;
/** Somebody speaks, as Base64 text. It is made at once: the services can't load the sound engine once they run. */
export const voice = Buffer.from(await (await encodeAmr(practiceSound(seconds))).arrayBuffer()).toString('base64');
