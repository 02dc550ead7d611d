import './timeline.css';
import { Fragment } from 'preact';

export interface Step {
  name: string | undefined;
  time?: string;
  /** Who did it, and what there is to say of it. */
  by?: string;
  text?: string;
  /** More to say, each with its name. */
  facts?: readonly (readonly [name: string, text: string])[];
}
/** What happened, step by step, in the order given. */
export const Timeline = ({ of }: { of: readonly Step[] }) => (
  <ol class="timeline">
    {of.map(({ name, time, by, text, facts = [] }, at) => (
      <li key={at}>
        <header>
          <b>{name}</b>
          <time>{time}</time>
        </header>
        {by && <p>{by}</p>}
        {text && <p>{text}</p>}
        {facts.length > 0 && (
          <dl>
            {facts.map(([name, text]) => (
              <Fragment key={name}>
                <dt>{name}</dt>
                <dd>{text}</dd>
              </Fragment>
            ))}
          </dl>
        )}
      </li>
    ))}
  </ol>
);
