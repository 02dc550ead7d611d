import { done } from '../../../test/driver';
import { tap, testWrites } from '../../../test/writes';

const grants = '/CRMRepair/GetAuthorityList';
const grant = { NPersonID: 9, VBillType: '01', VStatus: '02' };
testWrites([
  {
    path: '/CRMRepair/GetAuthorityForm',
    screen: 'zuv/views/repair_bill/authority_apply_add_submit',
    params: { NPersonID: '9' },
    replies: { [grants]: done(null, []) },
    act: tap('维修技师', '保存'),
    stored: { [grants]: done(null, [{ ...grant, VStatus: '01' }]) },
    told: '提交成功',
    fired: [['zuv/views/repair_bill/authority_apply_list', 'doRefreshWindowsEvent']],
    closes: true,
    again: tap('服务顾问', '保存'),
  },
  {
    path: '/CRMRepair/SaveAuthorityList',
    screen: 'zuv/views/repair_bill/authority_apply_list',
    replies: { [grants]: done(null, [grant]) },
    act: tap('解绑手机', '确定'),
    stored: { [grants]: done(null, [{ ...grant, VBillType: '02' }]) },
  },
]);
