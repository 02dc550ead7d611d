import { beforeEach, expect, test, vi } from 'vitest';
import { fake } from '../../test/phone';

type Capture = typeof import('./capture');
let capture: Capture;
const box = () => document.querySelector('.box p')?.textContent;

beforeEach(async () => {
  vi.resetModules();
  fake.id = 'crm/views/photos';
  capture = await import('./capture');
  const { makeSettings, useSettings } = await import('./settings');
  useSettings(makeSettings({ SystemCode: 'REZU', host: 'crm.test', secretKey: '', appKey: '', queryKeys: () => ({}) }));
});

const fields = { vname: '赵一' };
const captures: [string, (capture: Capture) => Promise<unknown>, object, object][] = [
  [
    'a photo',
    ({ takePhoto }) => takePhoto({ title: '车头 & 车牌', width: 800, others: { edit: '2' } }),
    { kind: 'photo', title: '车头 & 车牌', width: 800, slots: [], first: 'tmpPic' },
    { path: '1.jpg', base64: 'AA' },
  ],
  ['a code', ({ scanCode }) => scanCode(), { kind: 'code', width: 1024 }, { path: '1.jpg', code: '370' }],
  [
    'an identity card',
    ({ readCertificate }) => readCertificate('011'),
    { kind: 'certificate', scanType: '011', upright: false },
    { path: '1.jpg', base64: 'AA', fields },
  ],
  // The numbers of these two documents are also those of cameras.
  [
    'a vehicle number',
    ({ readCertificate }) => readCertificate('03'),
    { kind: 'certificate', scanType: '03' },
    { path: '1.jpg', base64: 'AA', fields },
  ],
  [
    'a certificate of conformity',
    ({ readCertificate }) => readCertificate('06'),
    { kind: 'certificate', scanType: '06' },
    { path: '1.jpg', base64: 'AA', fields },
  ],
  [
    'a business licence',
    ({ readCertificate }) => readCertificate('08'),
    { kind: 'certificate', scanType: '08', upright: true },
    { path: '1.jpg', base64: 'AA', fields },
  ],
];

for (const platform of ['ANDROID', 'IOS'] as const)
  test.each(captures)(`${platform}: %s`, async (_name, take, task, shot) => {
    Object.assign(fake, { platform, shots: [{ base64: 'AA', code: '370', fields, path: '1.jpg' }] });
    const got = await take(capture);
    expect(fake.tasks).toMatchObject([task]);
    expect(got).toMatchObject(shot);
    // The next one finds the user turning back.
    expect(await take(capture)).toBeNull();
    expect(box()).toBeUndefined();
  });
