import { Entry, Facts, Tag } from '../../common/ui/pieces';

interface Props {
  title?: string;
  count?: string;
  facts: Record<string, string | undefined>;
  onTap?: () => void;
}
export const StockEntry = ({ title, count = '0', facts, onTap }: Props) => (
  <Entry title={title} tags={<Tag kind={Number(count) > 0 ? 'done' : 'fact'}>库存 {count}</Tag>} onTap={onTap}>
    <Facts of={facts} />
  </Entry>
);
