import { expect, test } from 'vitest';
import { fake } from '../../test/phone';
import { dealerScope, getBussinessInfo, roleOf } from './user';

const company = { ORGTYPE: 'A10', PARENTID: '0', BUSSINESSID: '10' };
const office = { ORGTYPE: 'A10', PARENTID: '10', BUSSINESSID: '1011' };
const dealer = { ORGTYPE: 'B10', PARENTID: '0', BUSSINESSID: '2001' };
const carrier = { ORGTYPE: 'B40', PARENTID: '0', BUSSINESSID: '7' };
const dealerList = [{ nDealerID: '2001' }, { nDealerID: '2002' }];

test.each([
  ['a dealer', [carrier, dealer], 'B10', 'dea', { role: 'dea', dealerId: '2001' }],
  ['a dealer and an office', [dealer, office], 'B10', 'sdc', { role: 'sdc', dealerId: dealerList }],
  ['headquarters', [company], 'A10', 'company', { role: '', dealerId: '' }],
  ['nobody', undefined, undefined, undefined, { role: '', dealerId: '' }],
])('%s', (_, bussinessinfo, keeper, role, scope) => {
  fake.records.set('UserInfo_ZOR', JSON.stringify({ userinfo: {}, bussinessinfo, dealerList }));
  expect([getBussinessInfo()?.ORGTYPE, roleOf('company', 'sdc', 'dea')?.role, dealerScope()]).toEqual([
    keeper,
    role,
    scope,
  ]);
});
