import type { Browser, FrameLocator, Page } from 'playwright-core';
import { preview } from 'vite';
import { afterAll, beforeAll, beforeEach, expect } from 'vitest';
import type { Faults } from '../../practice/faults';
import type { ScreenId } from '../../src/common/windows';
// @ts-expect-error a plain script, shared with the tools
import { launch } from '../../tools/browser.mjs';

let browser: Browser;
let server: Awaited<ReturnType<typeof preview>>;
export let page: Page;
let address: string;

/** One browser and the built workbench with its practice services, for all roads of a file. */
export function road(): void {
  beforeAll(async () => {
    [browser, server] = await Promise.all([launch(), preview({ preview: { port: 0, host: '127.0.0.1' } })]);
    address = server.resolvedUrls!.local[0]!;
  });
  afterAll(async () => {
    await browser?.close();
    await server?.close();
  });
  beforeEach(async (context) => {
    const errors: string[] = [];
    const world = await browser.newContext({
      viewport: { width: 390, height: 780 },
      isMobile: true,
      hasTouch: true,
      geolocation: { longitude: 117.1209, latitude: 36.6512 },
      permissions: ['geolocation'],
    });
    page = await world.newPage();
    page.setDefaultTimeout(15000);
    page.on('pageerror', (error) => errors.push(error.message));
    context.onTestFinished(async () => {
      await world.close();
      expect(errors).toEqual([]);
    });
  });
}

/** Starts the app; its terms have been accepted unless it is a phone's first start. */
export async function visit(edition: 'dealer' | 'maker' = 'dealer', firstStart = false) {
  if (!firstStart) await page.addInitScript(() => self === top && localStorage.setItem('accepted dealer', '1'));
  await page.goto(address + (edition === 'maker' ? 'maker.html' : ''));
}

/** A screen that is open, whichever window it is in. */
export const screenOf = (id: ScreenId): FrameLocator => page.frameLocator(`iframe[title="${id}"]`);

/** Opens a screen without the way that leads there, on top of what is open. */
export async function openScreen(id: ScreenId, params: Record<string, unknown> = {}): Promise<FrameLocator> {
  await page.evaluate(
    ([id, params]) => {
      const top = [...document.querySelectorAll<HTMLIFrameElement>('.window:not(.is-spare) > iframe')].at(-1)!;
      return window.workbenchShell!.connect(top.contentWindow!).windows.open(id, params, { slide: 0 });
    },
    [id, params] as const,
  );
  return screenOf(id);
}

/** What the next requests of a path meet: a refusal, a pause, a broken line. */
export const fault = (fault: Faults) => page.request.post(`${address}practice/fault`, { data: fault });

/** Signs the practice dealer in and stops at the menu. */
export async function signInDealer(): Promise<FrameLocator> {
  await visit();
  const login = screenOf('launch_dealer/views/login_dealer');
  await login.getByRole('button', { name: '经销商' }).click();
  for (const choice of ['山东省', '济南市', '济南泉城重卡贸易']) await login.getByText(choice, { exact: true }).click();
  await login.getByLabel('用户名').fill('dealer01');
  await login.getByLabel('密码').fill('practice1');
  await login.getByRole('checkbox').check();
  await login.getByRole('button', { name: '登录', exact: true }).click();
  const main = screenOf('launch_dealer/views/main_page_dealer');
  await main.getByRole('heading', { name: '青衡' }).waitFor();
  return main;
}
