import type { ComponentChildren } from 'preact';
import { Row } from './pieces';

type Named = Record<string, ComponentChildren>;

/** Facts without those that nobody has told. 0 is told. */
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
