import './car_check.css';
import type { ComponentChildren } from 'preact';
import { Code, Entry, hideColon, Tag } from '../../common/ui/pieces';

/** What all lists of checked vehicles show alike. */

export const ConditionTag = ({ bad }: { bad: boolean }) => (
  <Tag kind={bad ? 'wrong' : 'done'}>{bad ? '异常' : '正常'}</Tag>
);

interface CheckedProps {
  vin?: string;
  /** It is not where it should be, or not as it should be; `why` says more. */
  bad: boolean;
  why?: string;
  onTap?: () => void;
  children?: ComponentChildren;
}
/** @outside A vehicle of a check. Its text contains labels for the VIN and the state, which the user doesn't see. */
export const CheckedEntry = ({ vin, bad, why, onTap, children }: CheckedProps) => (
  <Entry
    title={
      <>
        <i class="colon">VIN码：</i>
        <Code>{vin}</Code>
      </>
    }
    tags={
      <>
        <i class="colon">状态：</i>
        <ConditionTag bad={bad} />
      </>
    }
    onTap={onTap}
  >
    {bad && why && <p class="facts is-bad">{why}</p>}
    {children}
  </Entry>
);

interface FactProps {
  name: string;
  unit?: string;
  children?: ComponentChildren;
}
/** A value with its name. Unlike in `Facts`, an empty text takes no room either. */
export const Fact = ({ name, unit = '', children }: FactProps) =>
  children ? (
    <span>
      {hideColon(name)}{' '}
      <b>
        <Code>{children}</Code>
        {unit}
      </b>
    </span>
  ) : null;
