import './map_panel.css';
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useRef } from 'preact/hooks';
import type { View } from '../../common/map/overlays';

/** The view that the map above a panel starts with: Beijing and its surroundings. */
export const firstView: View = { at: { lng: 116.404, lat: 39.915 }, zoom: 8 };

/** From this distance on, in pixels, a finger's movement is a swipe. */
const swipe = 30;

/** Stands below a map. A swipe up raises it over the map, a swipe down on its first lines lowers it again. */
export function MapPanel({ label, children }: { label: string; children: ComponentChildren }) {
  const raised = useSignal(false);
  const content = useRef<HTMLDivElement>(null);
  const from = useRef({ x: 0, y: 0, atTop: true });
  const begin = ({ touches }: TouchEvent) => {
    const { clientX: x, clientY: y } = touches[0]!;
    from.current = { x, y, atTop: content.current!.scrollTop <= 0 };
  };
  const end = ({ changedTouches }: TouchEvent) => {
    const { clientX, clientY } = changedTouches[0]!;
    const way = clientY - from.current.y;
    if (Math.abs(way) < swipe || Math.abs(way) < Math.abs(clientX - from.current.x)) return;
    if (way < 0) raised.value = true;
    else if (from.current.atTop) raised.value = false;
  };
  const turn = () => {
    raised.value = !raised.value;
  };
  return (
    <section class={`map-panel ${raised.value ? 'is-raised' : ''}`} onTouchStart={begin} onTouchEnd={end}>
      <button type="button" aria-label={label} aria-expanded={raised.value} onClick={turn} />
      <div ref={content}>{children}</div>
    </section>
  );
}
