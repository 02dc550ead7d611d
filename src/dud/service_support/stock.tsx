import { Entry, Facts, Tag } from '../../common/ui/pieces';
import type { Stock } from './services';

export const StockEntry = ({ of }: { of: Stock }) => (
  <Entry title={of.vStoreName} tags={of.vStoreTypeName && <Tag>{of.vStoreTypeName}</Tag>}>
    <Facts of={{ ...(of.nStockQty && { 库存: `${of.nStockQty} 件` }), ...(of.vLinkMan && { 联系人: of.vLinkMan }) }} />
    {of.vLinkTel && <span>{of.vLinkTel}</span>}
  </Entry>
);
