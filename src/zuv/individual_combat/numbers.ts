import { phone } from '../../common/phone';

/** For fields that take numbers alone, when nothing is left of what was typed. */
export const badNumber = () => phone.dialogs.toast('请输入正确的数字！');
