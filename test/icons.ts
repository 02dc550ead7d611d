import { createRequire } from 'node:module';
import * as preact from 'preact';
import * as hooks from 'preact/hooks';

/**
 * The tests take all icons from one file, which is there at once, in place of two thousand. It asks for preact in the
 * old way, and is given the one that draws the screens.
 */
const require = createRequire(import.meta.url);
for (const [name, exports] of Object.entries({ preact, 'preact/hooks': hooks }))
  require.cache[require.resolve(name)] = { exports, loaded: true } as NodeJS.Module;
