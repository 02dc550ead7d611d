import './car_check.css';
import type { ComponentChildren } from 'preact';
import { Tag } from '../../common/ui/pieces';

/** What all lists of checked vehicles show alike. */
export const Vin = ({ children }: { children?: string }) => (
  <>
    <small>VIN码：</small>
    {children}
  </>
);
export const StateTag = ({ bad }: { bad: boolean }) => <Tag kind={bad ? 'wrong' : 'done'}>{bad ? '异常' : '正常'}</Tag>;
export const State = ({ bad, more }: { bad: boolean; more?: string }) => (
  <div class="facts">
    <span>
      状态：
      <StateTag bad={bad} />
    </span>
    {more && <b>{more}</b>}
  </div>
);

/** One fact with its name; none where the service knows nothing. */
export const Fact = ({ name, unit = '', children }: { name: string; unit?: string; children?: ComponentChildren }) =>
  (children ?? '') === '' ? null : (
    <span>
      {name}
      <b>
        {children}
        {unit}
      </b>
    </span>
  );
