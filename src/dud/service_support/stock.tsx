import { known } from '../../common/ui/fact_rows';
import { Entry, Facts, Tag } from '../../common/ui/pieces';
import { Tel } from '../../common/ui/tel';
import type { Stock } from './services';

export const StockEntry = ({ of }: { of: Stock }) => (
  <Entry title={of.vStoreName} tags={of.vStoreTypeName && <Tag>{of.vStoreTypeName}</Tag>}>
    <Facts
      of={known({
        库存: of.nStockQty && `${of.nStockQty} 件`,
        联系人: of.vLinkMan,
        电话: of.vLinkTel && <Tel number={of.vLinkTel} />,
      })}
    />
  </Entry>
);
