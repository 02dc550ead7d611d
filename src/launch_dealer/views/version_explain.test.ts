import { expect, test } from 'vitest';
import { done, open } from '../../../test/driver';
import { servicePaths } from '../../common/build_settings';

test('field sales knows what is new in the dealer edition', async () => {
  const path = '/SysCommon/GetVersionDesc';
  const replies = { [path]: done({ vAppVersionDesc: '菜单更快了' }) };
  const page = await open('launch_dealer/views/version_explain', replies, { params: { version: '1.0.38' } });
  expect(page.text).toContain('菜单更快了');
  expect(page.sent(path)).toEqual([{ vAppType: '01', vPlatForm: 'ANDROID', vVersion: '1.0.38' }]);
  expect(page.phone.asked[0]!.address).toContain(`${servicePaths.zor}${path}?`);
});
