import { between } from '../../common/dates';
import { known } from '../../common/ui/fact_rows';
import { Entry, Facts } from '../../common/ui/pieces';
import { reviewMarks, StateTag } from '../review_state';
import type { PublicityReview } from './publicity_services';

interface RowProps {
  /** A check, or one of its items as it was reviewed. */
  of: PublicityReview;
  onTap: () => unknown;
}
export const PublicityRow = ({ of: row, onTap }: RowProps) => {
  const name = row.VNAME || `宣传检核 ${row.ID ?? ''}`;
  return (
    <Entry
      title={row.VITEMNAME || name}
      tags={<StateTag code={row.VSTATE} name={row.VSTATENAME} marks={reviewMarks} />}
      onTap={onTap}
    >
      <Facts
        of={known({
          检核: row.VITEMNAME && name,
          检核时间: between(row.VDATEBEGIN, row.VDATEEND),
          审核意见: row.VREMARK,
        })}
      />
    </Entry>
  );
};
