import { Entry, Tag } from '../../common/ui/pieces';
import type { EvaluatedRow } from './services';

interface Props {
  name?: string;
  row: EvaluatedRow;
  onTap: () => void;
}
/** An item, or an organisation, with the number of its evaluations. */
export const CountedEntry = ({ name, row: { NTOTAL, NBAD }, onTap }: Props) => (
  <Entry title={name} onTap={onTap}>
    <div class="facts">
      <span>
        评价 <b>{NTOTAL}</b>
      </span>
      {NBAD !== undefined && (
        <span>
          不满意 <b>{NBAD}</b>
        </span>
      )}
    </div>
  </Entry>
);

/** "1": content. */
export const Verdict = ({ of }: { of: string }) =>
  of === '1' ? <Tag kind="done">满意</Tag> : <Tag kind="wrong">不满意</Tag>;
