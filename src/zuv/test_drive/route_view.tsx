import './route_view.css';
import { StoredPicture } from '../../common/ui/stored_picture';
import type { Route } from './services';

/** Where the drive went: the route's picture and its description. */
export const RouteView = ({ imgID, vRouteDesc }: Route) => (
  <>
    {imgID && (
      <div class="route-picture">
        <StoredPicture picture={{ id: imgID, subDir: 'images' }} alt="试驾路线" />
      </div>
    )}
    {vRouteDesc && <p class="route-text">{vRouteDesc}</p>}
  </>
);
