import { known } from '../../common/ui/fact_rows';
import { Entry, Facts } from '../../common/ui/pieces';
import { reviewMarks, StateTag } from '../review_state';
import { between } from './plans';

/** A publicity check as the lists have it. */
export interface PublicityCheck {
  ID: string;
  VNAME?: string;
  /** The period in which the photos are taken. */
  VDATEBEGIN?: string;
  VDATEEND?: string;
  VSTATE?: string;
  VSTATENAME?: string;
}
/** One of its items, as it was reviewed. */
export interface PublicityReview extends PublicityCheck {
  VITEMID: string;
  VITEMNAME?: string;
  VREMARK?: string;
}

interface RowProps {
  of: PublicityCheck & Partial<PublicityReview>;
  onTap: () => unknown;
}
export const PublicityRow = ({ of: one, onTap }: RowProps) => {
  const name = one.VNAME ?? `宣传检核 ${one.ID}`;
  return (
    <Entry
      title={one.VITEMNAME ?? name}
      tags={<StateTag code={one.VSTATE} name={one.VSTATENAME} marks={reviewMarks} />}
      onTap={onTap}
    >
      <Facts
        of={known({
          检核: one.VITEMNAME && name,
          检核时间: between(one.VDATEBEGIN, one.VDATEEND),
          审核意见: one.VREMARK,
        })}
      />
    </Entry>
  );
};
