import { h } from 'preact';
import { expect, test, vi } from 'vitest';
import { show } from '../../../test/driver';
import { fake } from '../../../test/phone';
import { makeScanner, ScannerView } from './scanner';

async function open() {
  const codes: string[] = [];
  const scanner = makeScanner((code) => codes.push(code));
  const page = await show(h(ScannerView, { of: scanner, hasLight: true }));
  return { codes, scanner, page };
}

test('one code at a time; the one still in sight counts again after a while', async () => {
  const { codes, scanner, page } = await open();
  fake.showCode('A');
  fake.showCode('B');
  expect(codes).toEqual(['A']);
  scanner.start();
  fake.showCode('A');
  // The camera rests for a moment after a code that doesn't count.
  await page.wait(500);
  fake.showCode('B');
  expect(codes).toEqual(['A', 'B']);
  scanner.start();
  await page.wait(3000);
  fake.showCode('B');
  expect(codes).toEqual(['A', 'B', 'B']);
});

test('a camera that stays shut can be tried again', async () => {
  fake.noScanner = { kind: 'denied', message: '没有相机权限' };
  const { codes, page } = await open();
  expect([fake.alerts, page.text]).toEqual([['出现错误啦:\n没有相机权限'], expect.stringContaining('相机没有打开')]);
  fake.noScanner = undefined;
  await page.tap('重新加载');
  fake.showCode('D');
  expect(codes).toEqual(['D']);
});

test('a button switches the light on', async () => {
  const { page } = await open();
  await page.tap('闪光灯');
  expect(fake.light).toBe(true);
});

test('a scanner whose window closed before the camera answered keeps quiet', async () => {
  fake.noScanner = { kind: 'failed', message: 'no window' };
  const window = vi.spyOn(document, 'defaultView', 'get').mockReturnValue(null);
  await open();
  window.mockRestore();
  expect(fake.alerts).toEqual([]);
});
