import './route_strip.css';
import { Row } from '../../common/ui/pieces';
import { fields, set } from './form';
import { loadLists, routes } from './lists';
import { numberConvertToUppercase } from './record';
import { RouteView } from './route_view';

/** The routes side by side; the chosen one stands at the left edge when there are more than fit. */
export function RouteStrip() {
  const list = routes.value;
  if (!list) return <Row label="路线" hint="点击加载" onTap={loadLists} />;
  const chosen = list.findIndex(({ vRoute }) => vRoute === fields.VRoute.value);
  const showChosen = (strip: HTMLElement | null) => {
    const button = strip?.children[chosen] as HTMLElement | undefined;
    if (button) strip!.scrollLeft = button.offsetLeft;
  };
  return (
    <>
      <div class="routes" role="radiogroup" aria-label="试驾路线" ref={showChosen}>
        {list.map(({ vRoute }, at) => (
          <button
            key={vRoute}
            type="button"
            role="radio"
            aria-checked={at === chosen}
            onClick={() => set({ VRoute: vRoute })}
          >
            路线{numberConvertToUppercase(at + 1)}
          </button>
        ))}
      </div>
      <RouteView {...list[chosen]} />
    </>
  );
}
