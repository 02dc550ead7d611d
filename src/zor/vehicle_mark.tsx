import './vehicle_mark.css';
import { Truck } from 'lucide-preact';
import { Icon } from '../common/ui/pieces';

/** How a vehicle stands on a map; red where something is wrong with it. */
export const vehicleMark = (bad = false) => ({
  anchor: [16, 16] as [number, number],
  children: (
    <span class={`vehicle-mark ${bad ? 'is-bad' : ''}`}>
      <Icon icon={Truck} small />
    </span>
  ),
});
