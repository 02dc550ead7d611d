import type { Browser, FrameLocator, Page } from 'playwright-core';
import { type Plugin, preview } from 'vite';
import { afterAll, beforeAll, beforeEach, expect } from 'vitest';
import type { Faults } from '../../practice/faults';
import type { ScreenId, WindowId } from '../../src/common/windows';
// @ts-expect-error a plain script, shared with the tools
import { launch } from '../../tools/browser.mjs';
// @ts-expect-error a plain script, shared with the tools
import { signIn } from '../../tools/sign_in.mjs';

let browser: Browser;
let server: Awaited<ReturnType<typeof preview>>;
export let page: Page;
let address: string;

/** A camera and a microphone that are always there: a moving picture, and a beep every second. */
const devices = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];

interface Road {
  withDevices?: boolean;
  /** The app settles on the phone, which takes a while. */
  installed?: boolean;
  /** Answers before the workbench's own server does. */
  plugins?: Plugin[];
}

/** One browser and the built workbench with its practice services, for all roads of a file. */
export function road({ withDevices = false, installed = false, plugins }: Road = {}): void {
  beforeAll(async () => {
    [browser, server] = await Promise.all([
      launch({ args: withDevices ? devices : [] }),
      preview({ preview: { port: 0, host: '127.0.0.1' }, plugins }),
    ]);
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
      serviceWorkers: installed ? 'allow' : 'block',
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
export const screenOf = (id: WindowId): FrameLocator =>
  // One that is just closing may still be there.
  page.frameLocator(`iframe[title="${id}"]`).last();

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

/** Signs a practice user in and stops at the menu. */
export async function signInAs(edition: 'dealer' | 'maker' | 'branch'): Promise<FrameLocator> {
  await visit(edition === 'maker' ? 'maker' : 'dealer');
  return signIn(page, edition);
}
export const signInDealer = () => signInAs('dealer');
