import { mkdirSync } from 'node:fs';
import { preview } from 'vite';
import { launch } from './browser.mjs';
import { signIn } from './sign_in.mjs';

/**
 * Opens the built workbench for somebody who wants to look at it: signs in, opens screens by their address, takes
 * pictures into test/shots. `npm run look -- zuv/views/order` takes those of a folder, `npm run look -- all` of every
 * screen, filled as `practice/samples.ts` says; `npm run look -- zuv/views/order/order_detail '{"vOrderID":"7"}' maker`
 * takes one with other parameters, in another edition.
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
  page.setDefaultTimeout(45000);
  page.on('pageerror', (error) => console.log('ERROR', error.message));
  page.on('console', (message) => message.type() === 'error' && console.log('console', message.text()));
  const address = server.resolvedUrls.local[0];
  await page.goto(address + (edition === 'maker' ? 'maker.html' : ''));
  /** An open screen, to find things in and to tap them. */
  const screen = (id) => page.locator(`iframe[title="${id}"]`).last().contentFrame();
  const newest = () => page.locator('.window:not(.is-spare, .is-hidden) > iframe').last();
  const wait = (time) => page.waitForTimeout(time);
  if (signedIn) {
    await signIn(page, edition);
    // Time for the modules behind the menu to sign their user in.
    await wait(1200);
  }
  return {
    page,
    address,
    screen,
    wait,
    async open(id, params = {}) {
      await newest().evaluate(
        ({ contentWindow }, [id, params]) =>
          window.workbenchShell.connect(contentWindow).windows.open(id, params, { slide: 0 }),
        [id, params],
      );
      // Time for the services to answer, and for what moves to come to rest.
      await wait(900);
      return screen(id);
    },
    shut: (id) =>
      newest().evaluate(
        ({ contentWindow }, id) => window.workbenchShell.connect(contentWindow).windows.close(id, { slide: 0 }),
        id,
      ),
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

/** Takes a picture of every screen whose address begins so, each filled with its sample. */
async function lookAt(beginning) {
  const wanted = (screen) => beginning === 'all' || screen.startsWith(beginning);
  let phone = await look({ signedIn: false });
  const samples = await (await phone.page.request.get(`${phone.address}practice/samples`)).json();
  const screens = Object.keys(await (await phone.page.request.get(`${phone.address}pages.json`)).json());
  await phone.close();
  for (const asked of ['dealer', 'maker', 'branch']) {
    const mine = samples.filter(({ screen, edition }) => edition === asked && wanted(screen));
    if (!mine.length) continue;
    phone = await look({ edition: asked });
    for (const { screen, params } of mine) {
      await phone.open(screen, params);
      await phone.shot(screen.replaceAll('/', '_'));
      await phone.shut(screen);
    }
    await phone.close();
  }
  const known = new Set(samples.map(({ screen }) => screen));
  const missing = screens.filter((screen) => wanted(screen) && !known.has(screen));
  if (missing.length) console.log(`No sample for:\n${missing.join('\n')}`);
}

const [, file, id, params, edition] = process.argv;
if (file?.endsWith('look.mjs') && id) {
  if (params) {
    const phone = await look({ edition });
    await phone.open(id, JSON.parse(params));
    await phone.shot(id.replaceAll('/', '_'));
    await phone.close();
  } else await lookAt(id);
}
