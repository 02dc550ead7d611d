import { mkdirSync } from 'node:fs';
import { preview } from 'vite';
import { launch } from './browser.mjs';
import { signIn } from './sign_in.mjs';

/**
 * Opens the built workbench for somebody who wants to look at it: signs in, opens screens by their address, takes
 * pictures into test/shots. `npm run look -- zuv/views/order/order_list '{"cusID":"30001"}'` does it once; behind them
 * may stand `maker` or `branch`.
 */
export async function look({ edition = 'dealer', width = 390, height = 780, scale = 2, signedIn = true } = {}) {
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' } });
  const browser = await launch();
  const world = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: scale,
    isMobile: true,
    hasTouch: true,
    geolocation: { longitude: 117.1209, latitude: 36.6512 },
    permissions: ['geolocation'],
  });
  await world.addInitScript(() => self === top && localStorage.setItem('accepted dealer', '1'));
  const page = await world.newPage();
  page.setDefaultTimeout(10000);
  page.on('pageerror', (error) => console.log('ERROR', error.message));
  page.on('console', (message) => message.type() === 'error' && console.log('console', message.text()));
  const address = server.resolvedUrls.local[0];
  await page.goto(address + (edition === 'maker' ? 'maker.html' : ''));
  /** An open screen, to find things in and to tap them. */
  const screen = (id) => page.locator(`iframe[title="${id}"]`).last().contentFrame();
  const wait = (time) => page.waitForTimeout(time);
  if (signedIn) {
    await signIn(page, edition);
    await wait(1200);
  }
  return {
    page,
    address,
    screen,
    wait,
    async open(id, params = {}) {
      await page.evaluate(
        ([id, params]) => {
          const top = [...document.querySelectorAll('.window:not(.is-spare, .is-hidden) > iframe')].at(
            -1,
          ).contentWindow;
          return window.workbenchShell.connect(top).windows.open(id, params, { slide: 0 });
        },
        [id, params],
      );
      await wait(900);
      return screen(id);
    },
    async shot(name) {
      mkdirSync('test/shots', { recursive: true });
      await page.screenshot({ path: `test/shots/${name}.png` });
      console.log(`test/shots/${name}.png`);
    },
    /** What the next requests of a path meet; see practice/faults.ts. */
    fault: (fault) => page.request.post(`${address}practice/fault`, { data: fault }),
    async close() {
      await browser.close();
      await server.close();
    },
  };
}

const [, file, id, params = '{}', edition] = process.argv;
if (file?.endsWith('look.mjs') && id) {
  const phone = await look({ edition });
  await phone.open(id, JSON.parse(params));
  await phone.shot(id.replaceAll('/', '_'));
  await phone.close();
}
