import './timeline.css';

export interface Step {
  name: string | undefined;
  time?: string;
  /** Who did it, and what there is to say of it. */
  by?: string;
  text?: string;
}
/** What happened, step by step, in the order given. */
export const Timeline = ({ of }: { of: readonly Step[] }) => (
  <ol class="timeline">
    {of.map(({ name, time, by, text }, at) => (
      <li key={at}>
        <header>
          <b>{name}</b>
          <time>{time}</time>
        </header>
        {by && <p>{by}</p>}
        {text && <p>{text}</p>}
      </li>
    ))}
  </ol>
);
