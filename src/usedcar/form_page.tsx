import type { ComponentChildren } from 'preact';
import { tellUser } from '../common/ui/message_box';
import { Button, Page } from '../common/ui/pieces';
import { Read, type Reading } from '../common/ui/reading';
import { closeWindow } from '../common/windows';

/**
 * For a record that somebody has deleted: its list is told, the user too, and the screen closes. The answer, false, is
 * what a screen's reading gives when there is nothing to show.
 */
export async function leaveMissing(text: string, tellList?: () => void): Promise<false> {
  tellList?.();
  await tellUser(text);
  closeWindow();
  return false;
}

interface FormPageProps {
  title: string;
  /** What the form needs before it can be filled in. */
  of: Reading<unknown>;
  onSave?: () => unknown;
  /** What stands in its place without `onSave`. */
  foot?: ComponentChildren;
  top?: ComponentChildren;
  children: ComponentChildren;
}
/** A form that can be filled in and saved as soon as all of it is there. */
export function FormPage({ title, of, onSave, foot, top, children }: FormPageProps) {
  const isRead = of.data.value !== undefined;
  const save = onSave && (
    <Button kind="main" onTap={onSave}>
      保存
    </Button>
  );
  return (
    <Page title={title} top={isRead && top} foot={isRead && (save ?? foot)}>
      <Read of={of}>{children}</Read>
    </Page>
  );
}
