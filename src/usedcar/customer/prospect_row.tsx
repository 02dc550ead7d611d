import { Info, Phone } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { Code, Icon } from '../../common/ui/pieces';
import { FactButton, PersonEntry } from './person_entry';
import type { ToldProspect } from './services';

interface ProspectRowProps {
  of: ToldProspect;
  /** @outside A lost customer has an icon in place of the button to call him. */
  lost: boolean;
  /** Stands beside the customer's number. */
  tag?: ComponentChildren;
  onTap: () => void;
  children: ComponentChildren;
}
export const ProspectRow = ({
  of: { VCUSNAME = '', CCUSMOBILE = '' },
  lost,
  tag,
  onTap,
  children,
}: ProspectRowProps) => (
  <PersonEntry name={VCUSNAME} onTap={onTap}>
    <div class="facts">
      <span>
        <Code>{CCUSMOBILE}</Code>
      </span>
      {tag}
      {lost ? (
        <Icon icon={Info} small />
      ) : (
        <FactButton icon={Phone} onTap={() => phone.device.call(CCUSMOBILE)}>
          呼叫
        </FactButton>
      )}
    </div>
    {children}
  </PersonEntry>
);
