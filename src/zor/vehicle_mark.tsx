import './vehicle_mark.css';
import { Truck } from 'lucide-preact';
import { Icon } from '../common/ui/pieces';

/** A vehicle's mark on a map, red when something is wrong with the vehicle. */
export const vehicleMark = (bad = false) => ({
  // The middle of the mark, which is 32 pixels wide.
  anchor: [16, 16] as [number, number],
  children: (
    <span class={`vehicle-mark ${bad ? 'is-bad' : ''}`}>
      <Icon icon={Truck} small />
    </span>
  ),
});
