import { expect, test } from 'vitest';
import { done, lost, open, type Scripted } from '../../../../test/driver';

const read = '/TestDrive/GetDriveAndEvaluateInfoByID';
const question = (NQusID: string, VEvaluateIndex: number) => ({
  NQusID,
  VQusName: `问题${NQusID}`,
  VEvaluateSum: 4,
  VEvaluateIndex,
  VEvaluateName: '满意',
});
/** Only question 1 shows stars: where there are four of them, neither 0 nor 5 is a grade. */
const groups = [{ vDictChildName: '驾驶感受', children: [question('1', 3), question('2', 0), question('3', 5)] }];
const drive = { VCusName: '王振东', VUserSign: 'data:image/svg+xml;base64,PHN2Zy8+' };
const start = (testDriveStatus: string, reply: Scripted = done(drive, groups)) =>
  open(
    'zuv/views/test_drive/test_drive_details',
    { [read]: reply },
    { params: { testDriveID: '77', testDriveStatus } },
  );

test('a rated drive shows its stars and the signature', async () => {
  const screen = await start('30');
  expect([...document.querySelectorAll('.stars')].map((stars) => stars.getAttribute('aria-label'))).toEqual([
    '问题1 3星',
  ]);
  expect(screen.text.match(/满意/g)).toHaveLength(3);
  expect(document.querySelector<HTMLImageElement>('.signed img')!.src).toBe(drive.VUserSign);
  expect(screen.text).not.toContain('客户还没有评价');
});

test('a completed drive leads to its evaluation', async () => {
  const screen = await start('20', done({ ...drive, VUserSign: '' }, []));
  expect(screen.text).toContain('客户还没有评价');
  await screen.tap('客户评价');
  expect(screen.phone.opened).toMatchObject([{ id: 'zuv/views/test_drive/test_drive_evaluate' }]);

  // The list may not have heard of the rating yet.
  expect((await start('20')).text).not.toContain('客户还没有评价');
});

test('a record that got lost is asked for again', async () => {
  const screen = await start('30', lost);
  await screen.tap('确定');
  // A signature holds its picture. An address in its place is not opened.
  screen.phone.replies[read] = done({ ...drive, VUserSign: 'https://elsewhere/picture.png' }, groups);
  await screen.tap('重新加载');
  expect([screen.text.includes('王振东'), document.querySelector('.signed')]).toEqual([true, null]);
});
