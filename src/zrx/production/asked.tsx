import { format, parseDate } from '../../common/dates';
import { Tag, type TagKind } from '../../common/ui/pieces';
import { type Asked, Waited } from '../asked';
import { type Application, stateTexts } from './application';

function needText({ DNEED }: Application) {
  const day = parseDate(DNEED);
  return day && format(day, 'M月d日前需要');
}
/** An application at a glance. */
export const askedOf = (application: Application): Asked => ({
  who: application.VDEALERNAME ?? application.VBILLNO ?? '',
  what: [application.VPRODNAME, application.NNUM && `${application.NNUM} 辆`, needText(application)]
    .filter(Boolean)
    .join('，'),
  amount: application.NAMT,
  by: application.VCREATENAME,
  since: application.DCREATE,
  number: application.VBILLNO,
});

const kinds: Record<string, TagKind> = { 30: 'ok', 40: 'danger' };
export const StateOf = ({ VFINISHSTATE, DCREATE }: Application) => (
  <>
    <Tag kind={kinds[VFINISHSTATE]}>{stateTexts[VFINISHSTATE]}</Tag>
    {!(VFINISHSTATE in kinds) && <Waited since={DCREATE} />}
  </>
);
