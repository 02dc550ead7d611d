import './truck_entry.css';
import { Truck } from 'lucide-preact';
import type { ComponentProps } from 'preact';
import type { Picture } from '../common/picture_cache';
import { Entry, Icon } from '../common/ui/pieces';
import { StoredPicture } from '../common/ui/stored_picture';

/** What a truck is called: its model and its power, as far as they are known. */
export const truckName = (model?: string, power?: string) => [model, power && `${power}马力`].filter(Boolean).join(' ');

/** When a truck was first registered, and how far it has run. */
export const truckAge = (registered?: string, run?: string) =>
  [registered && `${registered}上牌`, run && `${run}万公里`].filter(Boolean).join(' / ');

/** A truck in a list, with its picture. */
export const TruckEntry = ({ picture, children, ...entry }: ComponentProps<typeof Entry> & { picture?: Picture }) => (
  <Entry {...entry}>
    <span class="truck-picture">
      {picture ? <StoredPicture picture={picture} alt="车辆照片" /> : <Icon icon={Truck} />}
    </span>
    {children}
  </Entry>
);
