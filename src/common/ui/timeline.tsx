import './timeline.css';
import { type ComponentChildren, Fragment } from 'preact';
import { Code } from './pieces';

export interface Step {
  name: string | undefined;
  time?: ComponentChildren;
  /** Who did it, and what there is to say of it. */
  by?: string;
  text?: string;
  /** More to say, each with its name. */
  facts?: readonly (readonly [name: string, text: string])[];
}
interface Props {
  of: readonly Step[];
  /** The position of the step that has been reached. */
  now?: number;
}
/** What happened, step by step, in the order given. */
export const Timeline = ({ of, now }: Props) => (
  <ol class="timeline">
    {of.map(({ name, time, by, text, facts = [] }, at) => (
      <li key={at} aria-current={at === now ? 'step' : undefined}>
        <header>
          <b>{name}</b>
          <time>
            <Code>{time}</Code>
          </time>
        </header>
        {by && <p>{by}</p>}
        {text && <p>{text}</p>}
        {facts.length > 0 && (
          <dl>
            {facts.map(([fact, value]) => (
              <Fragment key={fact}>
                <dt>{fact}</dt>
                <dd>{value}</dd>
              </Fragment>
            ))}
          </dl>
        )}
      </li>
    ))}
  </ol>
);
