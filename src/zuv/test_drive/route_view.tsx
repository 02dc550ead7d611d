import './route_view.css';
import { StoredPicture } from '../../common/ui/stored_picture';

export interface RouteSeen {
  /** Its picture. */
  imgID: string;
  vRouteDesc: string;
}
/** Where the drive went: the route's picture and its description. */
export const RouteView = ({ imgID, vRouteDesc }: Partial<RouteSeen>) => (
  <>
    {imgID && (
      <div class="route-picture">
        <StoredPicture picture={{ id: imgID, subDir: 'images' }} alt="试驾路线" />
      </div>
    )}
    {vRouteDesc && <p class="route-text">{vRouteDesc}</p>}
  </>
);
