import { known } from '../../common/ui/fact_rows';
import { Facts } from '../../common/ui/pieces';
import type { FenceChange } from './services';

export const ChangeFacts = ({ of: { VAPPLYNAME, DAPPLYTIME, VREASON } }: { of: FenceChange }) => (
  <Facts of={known({ 申请人: VAPPLYNAME, 申请时间: DAPPLYTIME, 变更原因: VREASON })} />
);
