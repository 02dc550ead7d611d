import './truck_entry.css';
import { Truck } from 'lucide-preact';
import type { ComponentProps } from 'preact';
import type { Picture } from '../common/picture_cache';
import { Entry, Icon } from '../common/ui/pieces';
import { StoredPicture } from '../common/ui/stored_picture';

/** A truck's model and its power, as far as its record names them. */
export const truckName = (model = '', power = '') => `${model} ${power && `${power}马力`}`.trim();

/** A truck in a list, with its picture. */
export const TruckEntry = ({ picture, children, ...entry }: ComponentProps<typeof Entry> & { picture?: Picture }) => (
  <Entry {...entry}>
    <span class="truck-picture">
      {picture ? <StoredPicture picture={picture} alt="车辆照片" /> : <Icon icon={Truck} />}
    </span>
    {children}
  </Entry>
);
