import { expect, test, vi } from 'vitest';
import page from '../../hybrid/error/404/index.html?raw';

test('the page needs no other file', () => {
  expect(page).not.toMatch(/src=|href=|url\(|import/);
});

test('the back button tells every host there is, the client first', () => {
  document.body.innerHTML = '<button id="back_pressed"></button>';
  new Function(page.match(/<script>(.*)<\/script>/s)![1]!)();
  const button = document.getElementById('back_pressed')!;
  // A browser has neither host: there the tap does nothing.
  button.click();
  const called: string[] = [];
  vi.stubGlobal('Platform', { onBackPressed: () => called.push('Platform') });
  vi.stubGlobal('client', { onBackPressed: () => called.push('client') });
  button.click();
  expect(called).toEqual(['client', 'Platform']);
});
