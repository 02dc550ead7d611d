import type { ComponentChildren } from 'preact';
import { Button, Failed, Page, Waiting } from '../common/ui/pieces';

export type FormState = 'loading' | 'failed' | 'ready';
interface FormPageProps {
  title: string;
  state: FormState;
  onRetry: () => unknown;
  onBack: () => void;
  onSave?: () => unknown;
  /** In place of the button that saves. */
  foot?: ComponentChildren;
  top?: ComponentChildren;
  children: ComponentChildren;
}
/** A form that can be filled in and saved as soon as all of it is there. */
export const FormPage = ({ title, state, onRetry, onBack, onSave, foot, top, children }: FormPageProps) => (
  <Page
    title={title}
    onBack={onBack}
    top={state === 'ready' && top}
    foot={
      state === 'ready' &&
      (onSave ? (
        <Button kind="main" onTap={onSave}>
          保存
        </Button>
      ) : (
        foot
      ))
    }
  >
    {state === 'loading' && <Waiting />}
    {state === 'failed' && <Failed onRetry={onRetry} />}
    {state === 'ready' && children}
  </Page>
);
