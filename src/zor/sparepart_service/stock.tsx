import { Entry, Facts, Tag } from '../../common/ui/pieces';

/** A part in a warehouse. */
export interface Stock {
  /** The number that it is ordered by. */
  VSPACODE: string;
  VSPANAME: string;
  VWHCODE: string;
  VWHNAME: string;
  VLNG: string | number;
  VLAT: string | number;
  NCOUNT: number;
}
/** How much of a part lies in one warehouse, for the map. */
export type StockPlace = Pick<Stock, 'VLNG' | 'VLAT'> & { NCOUNT?: number };

interface Props {
  title: string;
  count: number;
  facts: Record<string, string>;
  onTap?: () => void;
}
export const StockEntry = ({ title, count, facts, onTap }: Props) => (
  <Entry title={title} tags={<Tag kind={Number(count) > 0 ? 'done' : 'fact'}>库存 {count}</Tag>} onTap={onTap}>
    <Facts of={facts} />
  </Entry>
);
