import { signal } from '@preact/signals';
import { h } from 'preact';
import { beforeEach, expect, test, vi } from 'vitest';
import { show } from '../../../test/driver';
import { fake } from '../../../test/phone';
import { formDraft } from './draft';

/** A form about record 7 opens with what its service knows. */
async function visit(stamp: string, stored = { name: '王', note: '' }, record = '7', unkept: 'note'[] = []) {
  const form = { name: signal(''), note: signal('') };
  const draft = formDraft(form, unkept);
  form.name.value = stored.name;
  form.note.value = stored.note;
  draft.start(record, stamp);
  const page = await show(h(() => draft.strip(), null));
  return { draft, page, form, values: () => [form.name.value, form.note.value] };
}
const sign = (userid: string) => fake.records.set('System_UserInfo', JSON.stringify({ userid }));
beforeEach(() => {
  vi.useFakeTimers();
  fake.id = 'zuv/views/order/add_order';
  sign('501');
});

test('what was typed comes back to the same user, screen and record', async () => {
  const first = await visit('s1');
  first.form.note.value = '周六';
  first.form.note.value = '周六到店';
  expect(fake.phone.store.keys()).toEqual(['System_UserInfo']);
  // The phone puts the app away before the user has paused.
  document.dispatchEvent(new Event('visibilitychange'));

  expect((await visit('s1', undefined, '8')).values()).toEqual(['王', '']);
  sign('502');
  expect((await visit('s1')).values()).toEqual(['王', '']);
  sign('501');
  const again = await visit('s1');
  expect([again.values(), again.page.text]).toEqual([['王', '周六到店'], '已恢复上次没有保存的内容放弃']);

  // What the services fill in is not his, and stays when he gives up his own.
  again.draft.fill(() => {
    again.form.name.value = '王振东';
  });
  await again.page.tap('放弃');
  await again.page.tap('确定');
  expect([again.values(), again.page.text]).toEqual([['王振东', ''], '']);
  expect((await visit('s1')).page.text).toBe('');
});

test('a record that has changed meanwhile wins; the text is only offered, until the user decides', async () => {
  const first = await visit('s1');
  first.form.note.value = '周六到店';
  await first.page.wait();
  const changed = { name: '李', note: '已到店' };
  const second = await visit('s2', changed);
  expect(second.values()).toEqual(['李', '已到店']);
  second.form.name.value = '李晓明';
  await second.page.wait();

  const third = await visit('s2', changed);
  expect(third.values()).toEqual(['李', '已到店']);
  await third.page.tap('填入');
  expect(third.values()).toEqual(['李晓明', '周六到店']);
  await third.page.wait();
  expect((await visit('s2', changed)).values()).toEqual(['李晓明', '周六到店']);
});

test('it goes when the service has it, and after a week', async () => {
  const first = await visit('s1');
  first.form.note.value = '周六到店';
  await first.page.wait();
  first.draft.drop();
  expect((await visit('s1')).values()).toEqual(['王', '']);

  first.form.note.value = '周日到店';
  await first.page.wait();
  vi.setSystemTime(Date.now() + 8 * 24 * 3600 * 1000);
  await visit('s1', undefined, '8');
  expect(fake.phone.store.keys()).toEqual(['System_UserInfo']);
});

test('a record that is read again lies below what was typed', async () => {
  const { draft, form, values } = await visit('s1');
  form.note.value = '周六到店';
  const reread = (stamp: string, name: string) => () => {
    Object.assign(form.name, { value: name });
    form.note.value = '';
    draft.start('7', stamp);
  };
  expect([await draft.renew(reread('s1', '王')), values()]).toEqual([false, ['王', '周六到店']]);
  expect([await draft.renew(reread('s2', '李')), values()]).toEqual([true, ['李', '周六到店']]);
  // A new record has none to read: the text is still the user's.
  await draft.renew(() => draft.start('7', 's2'));
  draft.send();
  expect((await visit('s2')).values()).toEqual(['王', '周六到店']);
});

test('what was sent and is in the record needs no draft; what was typed since is still to be saved', async () => {
  const first = await visit('');
  first.form.note.value = '周六到店';
  first.draft.send();
  first.form.note.value = '周日到店';
  expect(first.draft.arrived(() => {})).toBe(true);
  first.draft.send();
  expect((await visit('')).page.text).toContain('再次提交时会先核对');
  const stored = { name: '王', note: '周日到店' };
  expect((await visit('s2', stored)).page.text).toBe('');
  expect((await visit('')).page.text).toBe('');
});

test('what is not kept comes back empty: no number of one person beside the name of another', async () => {
  const wang = { name: '王', note: '370102198503021234' };
  const open = (stamp: string, stored = wang) => visit(stamp, stored, '7', ['note']);
  const { form, page, draft } = await open('s1');
  form.note.value = '110101199001011234';
  await page.wait();
  expect(fake.phone.store.keys()).toEqual(['System_UserInfo']);

  form.name.value = '李';
  await page.wait();
  expect([...fake.records.values()].join()).not.toContain('110101');
  const again = await open('s1');
  expect([again.values(), again.page.text]).toEqual([['李', ''], expect.stringContaining('请重新填写')]);
  await again.page.tap('放弃');
  await again.page.tap('确定');
  expect(again.values()).toEqual(Object.values(wang));

  // A number that was mended while the first one was on its way has not been stored.
  draft.send();
  form.note.value = '110101199001015678';
  expect(draft.arrived(() => {})).toBe(true);
});
