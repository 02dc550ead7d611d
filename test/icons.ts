import { createRequire } from 'node:module';
import * as preact from 'preact';
import * as hooks from 'preact/hooks';

/**
 * The tests take all icons from one file, which loads faster than two thousand. That file asks for Preact by `require`,
 * and has to get the same copy that draws the screens.
 */
const require = createRequire(import.meta.url);
for (const [name, exports] of Object.entries({ preact, 'preact/hooks': hooks }))
  require.cache[require.resolve(name)] = { exports, loaded: true } as NodeJS.Module;
