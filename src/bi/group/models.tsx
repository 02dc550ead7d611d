import './models.css';
import type { ReadonlySignal } from '@preact/signals';
import { type Chart, ChartRow } from '../../common/charts/panel';
import { isMakerSide, type Selection } from './selection';

/**
 * The line and the area, or the dealer, whose key models a page shows.
 * @outside A second dash follows the dealer's name, but not the area's.
 */
export const modelsTitle = (selection: Partial<Selection>) => {
  const { nav_active_name = '', areaName = '', dealeridName = '' } = selection;
  return `${nav_active_name}-${isMakerSide(selection) ? areaName : `${dealeridName}-`}重点车型`;
};

interface ModelRow {
  id: string;
  name: string;
  chart: ReadonlySignal<Chart>;
  figures: Record<string, string | number>;
}
/** A bar for each key model. The first row names what all of them show. */
export const ModelRows = ({ subject = '', rows }: { subject?: string; rows: readonly ModelRow[] }) => (
  <>
    {rows.map(({ id, name, ...row }, at) => (
      <div key={id} class="model">
        <h3>{name}</h3>
        <ChartRow id={id} label={`${subject} ${name}`} height={at ? 36 : 48} {...row} />
      </div>
    ))}
  </>
);
