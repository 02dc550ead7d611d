import { Entry, Facts, Tag } from '../../common/ui/pieces';
import type { Stock } from './services';

export const StockEntry = ({ of }: { of: Stock }) => (
  <Entry title={of.vStoreName} tags={of.vStoreTypeName && <Tag>{of.vStoreTypeName}</Tag>}>
    <Facts
      of={{
        库存: of.nStockQty ? `${of.nStockQty} 件` : undefined,
        联系人: of.vLinkMan || undefined,
        电话: of.vLinkTel || undefined,
      }}
    />
  </Entry>
);
