import type { ComponentChildren } from 'preact';
import { Row } from './pieces';

type Named = Record<string, ComponentChildren>;

/** Leaves out the facts that have no value. 0 is a value. */
export const known = (facts: Named): Named =>
  Object.fromEntries(
    Object.entries(facts).filter(([, fact]) => fact !== undefined && fact !== null && fact !== false && fact !== ''),
  );

/** Names and values to read, a row each. */
export const FactRows = ({ of }: { of: Named }) => (
  <>
    {Object.entries(of).map(([name, value]) => (
      <Row key={name} label={name}>
        {value}
      </Row>
    ))}
  </>
);
