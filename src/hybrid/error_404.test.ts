import { expect, test, vi } from 'vitest';

test('back goes to whichever host there is, the client first', async () => {
  document.body.innerHTML = '<button id="back_pressed"></button>';
  await import('./error_404');
  const button = document.getElementById('back_pressed')!;
  button.click();
  const called: string[] = [];
  vi.stubGlobal('Platform', { onBackPressed: () => called.push('Platform') });
  vi.stubGlobal('client', { onBackPressed: () => called.push('client') });
  button.click();
  expect(called).toEqual(['client', 'Platform']);
});
