import { Info, Phone, UserRound } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { Entry, Icon } from '../../common/ui/pieces';

/** What the lists of opportunities and of follow-ups tell of a customer. */
export interface Prospect {
  VCUS: string;
  VCUSNAME: string;
  CCUSMOBILE: string;
  OCARTYPENAME: string | null;
}
interface ProspectRowProps {
  of: Prospect;
  /** He is not called any more. */
  lost: boolean;
  /** Beside his number. */
  tag?: ComponentChildren;
  onTap: () => void;
  children: ComponentChildren;
}
export const ProspectRow = ({ of: { VCUSNAME, CCUSMOBILE }, lost, tag, onTap, children }: ProspectRowProps) => (
  <Entry
    title={
      <>
        <Icon icon={UserRound} small /> {VCUSNAME}
      </>
    }
    onTap={onTap}
  >
    <div class="facts">
      <span>{CCUSMOBILE}</span>
      {tag}
      {lost ? (
        <Icon icon={Info} small />
      ) : (
        <button
          type="button"
          class="tel"
          onClick={(event) => {
            event.stopPropagation();
            phone.device.call(CCUSMOBILE);
          }}
        >
          <Icon icon={Phone} small /> 呼叫
        </button>
      )}
    </div>
    {children}
  </Entry>
);
