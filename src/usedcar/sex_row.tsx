import { Row, Segments } from '../common/ui/pieces';

const sexes = [
  { key: '01', name: '男' },
  { key: '02', name: '女' },
] as const;
type Sex = (typeof sexes)[number];

interface SexRowProps {
  code: string;
  onChoose: (sex: Sex) => unknown;
}
export const SexRow = ({ code, onChoose }: SexRowProps) => (
  <Row label="性别">
    <Segments
      tabs={sexes}
      active={code as Sex['key']}
      onChoose={(key) => onChoose(sexes.find((sex) => sex.key === key)!)}
    />
  </Row>
);
