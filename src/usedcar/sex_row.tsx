import { Row, Segments } from '../common/ui/pieces';

const sexes = [
  { key: '01', name: '男' },
  { key: '02', name: '女' },
] as const;
type Sex = (typeof sexes)[number];

interface SexRowProps {
  code: string;
  onChoose: (code: Sex['key'], name: Sex['name']) => unknown;
}
export const SexRow = ({ code, onChoose }: SexRowProps) => (
  <Row label="性别">
    <Segments
      tabs={sexes}
      active={code as Sex['key']}
      onChoose={(key) => onChoose(key, sexes.find((sex) => sex.key === key)!.name)}
    />
  </Row>
);
