import type { ComponentChildren } from 'preact';
import { Button, Page } from './pieces';

interface FilterPageProps {
  title?: string;
  onReset: () => void;
  onConfirm: () => unknown;
  children: ComponentChildren;
}
/** Rows that narrow a list, and take effect together. */
export const FilterPage = ({ title = '筛选', onReset, onConfirm, children }: FilterPageProps) => (
  <Page
    title={title}
    foot={
      <>
        <Button onTap={onReset}>重置</Button>
        <Button kind="main" onTap={onConfirm}>
          确定
        </Button>
      </>
    }
  >
    {children}
  </Page>
);
