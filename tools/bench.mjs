import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { build, preview } from 'vite';
import { launch } from './browser.mjs';

/** Prints how fast screens open, beside an empty page in the same run, and how large their code is. It is no test. */
const times = 20;
const median = (numbers) => numbers.toSorted((one, other) => one - other)[Math.floor(numbers.length / 2)];

writeFileSync('dist/empty.html', '<!doctype html><title>empty</title><p>empty');
// The gallery is no part of the product; its dashboard is what the charts are measured with.
await build({
  configFile: false,
  logLevel: 'error',
  base: '/gallery/',
  oxc: { jsx: { runtime: 'automatic', importSource: 'preact' } },
  build: { target: 'es2022', outDir: 'dist/gallery', rolldownOptions: { input: 'gallery.html' } },
});
const server = await preview({ preview: { port: 0, host: '127.0.0.1' } });
const browser = await launch();
const page = await browser.newPage({ viewport: { width: 390, height: 780 } });
await page.goto(`${server.resolvedUrls.local[0]}`);
await page.waitForTimeout(1500);
const session = await page.context().newCDPSession(page);

/** Opens a screen from a running window, and an empty page in a frame, in turn. */
const open = () =>
  page.evaluate(async (rounds) => {
    const pause = (time) => new Promise((go) => setTimeout(go, time));
    const opener = document.querySelector('iframe.view').contentWindow;
    const { windows } = window.workbenchShell.connect(opener);
    const rows = Array.from({ length: 50 }, (_, at) => ({ nodecode: String(at), nodename: `条目 ${at}`, menusub: [] }));
    const painted = (frame) => new Promise((go) => frame.requestAnimationFrame(() => go(performance.now())));
    const screens = [];
    const empties = [];
    for (let round = 0; round < rounds; round++) {
      await pause(250);
      let start = performance.now();
      await windows.open(
        window.BENCH,
        { netMode: '1', menulist: [{ nodename: 'x', menusub: rows }], round },
        { slide: 0 },
      );
      screens.push((await painted(window)) - start);
      windows.close(window.BENCH, { slide: 0 });
      await pause(250);
      start = performance.now();
      const frame = document.createElement('iframe');
      const loaded = new Promise((go) => (frame.onload = go));
      frame.src = '/empty.html';
      document.body.append(frame);
      await loaded;
      empties.push((await painted(window)) - start);
      frame.remove();
    }
    return { screens, empties };
  }, times);

for (const [what, id] of [
  ['screen of 50 rows', 'launch_dealer/views/main_page_dealer'],
  ['form of 90 rows', 'zuv/views/business_opportunity/add_business_opportunity'],
]) {
  await page.evaluate((id) => (window.BENCH = id), id);
  for (const [name, rate] of [
    ['plain', 1],
    ['processor slowed 4 times', 4],
  ]) {
    await session.send('Emulation.setCPUThrottlingRate', { rate });
    const { screens, empties } = await open();
    const [screen, empty] = [median(screens), median(empties)];
    console.log(
      `${name}: ${what} ${screen.toFixed(1)} ms, empty page ${empty.toFixed(1)} ms, ratio ${(screen / empty).toFixed(2)}`,
    );
  }
}

/** Twelve charts: how long from the reply to the picture, for the first month and for another. */
async function drawCharts() {
  const page = await browser.newPage({ viewport: { width: 390, height: 780 }, deviceScaleFactor: 2 });
  await page.goto(`${server.resolvedUrls.local[0]}gallery/gallery.html?piece=charts&state=dashboard`);
  await page.locator('.chart-area > div').nth(11).waitFor({ state: 'attached' });
  const times = await page.evaluate(async () => {
    const times = [];
    for (const month of document.querySelectorAll('.page-foot button')) {
      const start = performance.now();
      month.click();
      await new Promise((go) => requestAnimationFrame(() => setTimeout(go)));
      times.push(performance.now() - start);
    }
    return times;
  });
  await page.close();
  return times;
}
const drawn = [];
for (let round = 0; round < times; round++) drawn.push(await drawCharts());
const [first, again] = [0, 1].map((month) => {
  const all = drawn.map((times) => times[month]);
  return `${median(all).toFixed(0)} ms (quickest ${Math.min(...all).toFixed(0)}, limit ${[300, 150][month]})`;
});
console.log(`page of 12 charts: drawn ${first}, for another month ${again}`);
await browser.close();
await server.close();

const size = (file) => gzipSync(readFileSync(file)).length;
const kB = (bytes) => `${(bytes / 1000).toFixed(1)} kB`;
const assets = readdirSync('dist/assets', { recursive: true })
  .filter((file) => file.endsWith('.js'))
  .map((file) => `dist/assets/${file}`);
const everywhere = assets.filter((file) => /assets\/(core|start)-/.test(file));
console.log(`every screen loads ${kB(everywhere.reduce((sum, file) => sum + size(file), 0))}`);
const screens = assets
  .filter((file) => file.includes('/views/'))
  .map((file) => [size(file), file])
  .sort(([one], [other]) => other - one);
for (const [bytes, file] of screens.slice(0, 8))
  console.log(`${kB(bytes).padStart(9)}  ${file.replace('dist/assets/', '')}`);
