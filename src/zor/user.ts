import { GetZORUserInfo, type Organisation } from '../common/module_users';

/** Who works here, as the field-sales service knows him: its requests want it as the operator. */
export const operatorId = (): string => GetZORUserInfo()?.userinfo?.userid ?? '';

export const organisations = (): Organisation[] => GetZORUserInfo()?.bussinessinfo ?? [];

const places = ['A10', 'C10', 'C20', 'B10'];
/** The organisation that he scans and checks vehicles for. */
export const getBussinessInfo = (all = organisations()) => all.find(({ ORGTYPE }) => places.includes(ORGTYPE));
