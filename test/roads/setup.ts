// @ts-expect-error a plain script, shared with the tools
import { findChromium } from '../../tools/browser.mjs';

/** Before the first road: all of them use the same Chromium, which is fetched once where there is none. */
export default () => {
  process.env.CHROMIUM = findChromium();
};
