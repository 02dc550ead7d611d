import { expect, test, vi } from 'vitest';
import { lost } from '../../test/driver';
import { fake } from '../../test/phone';
import { useSettings } from '../common/settings';
import { crmSettings } from './crm_app_settings';
import { GetImage, GetSourceImage } from './pictures';

const path = '/BillTest/DownloadPic?vBillNo=0&nPicId=7&vPicType=0';

test('a picture is told of once: when it is there, or when it can not be had', async () => {
  useSettings(crmSettings);
  fake.records.set('UserInfo_REZU', JSON.stringify({ userinfo: { vLoginKey: 'k', vToken: 't', nOperatorID: 5 } }));
  fake.replies = { '/BillTest/DownloadPic': {} };
  const heard = vi.fn();
  GetSourceImage('0', '1', 7, null, path, heard);
  await vi.waitFor(() => expect(heard).toHaveBeenCalled());
  expect(fake.asked[0]!.address).toContain('&vPicType=0&nId=7&vAppKey=REZU&vSign=&vLoginKey=k&vToken=t&nOperatorID=5');

  fake.replies['/BillTest/DownloadPic'] = lost;
  GetImage(7, path, heard);
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(2));
  GetImage(7, '', heard);
  expect(heard.mock.calls).toEqual([
    ['_doc/tmp/REZU/OnlinePic/ThumImage/7.jpg', 1],
    [expect.anything(), 0],
    ['图片入参不能存在空值', 0],
  ]);
});
