import { GetZORUserInfo } from '../common/module_users';
import { screen } from '../common/screen';
import { Empty, Page } from '../common/ui/pieces';
import type { ScreenId } from '../common/windows';
import { zrxSettings } from './zrx_app_settings';

/** The user who approves: the field-sales user stored on the phone. Without him, no screen here asks the service. */
const stored = GetZORUserInfo();
export const approver = stored?.userinfo;
export const organisations = stored?.bussinessinfo ?? [];
/** The approver's id and company, under the names that most paths expect. */
export const operator = { N_OPERATORID: approver?.userid, N_COMPANYID: approver?.companyid };

/** A screen that works for the approver, or says that the phone doesn't know him. */
export const approvalScreen = <S extends ScreenId>(id: S, parts: Parameters<typeof screen<S>>[1]) =>
  screen(id, approver ? { settings: zrxSettings, ...parts } : { view: Unknown });

const Unknown = () => (
  <Page title="审批">
    <Empty>没有您的审批人信息，请重新登录</Empty>
  </Page>
);
