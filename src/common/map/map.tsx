import './map.css';
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { Failed } from '../ui/pieces';
import type { MapProps } from './overlays';

/** A map that fills the page's body, or 240 px of a card. It loads what it draws with only when it is shown. */
export function MapView(props: MapProps) {
  const box = useRef<HTMLDivElement>(null);
  const failed = useSignal(false);
  // The signals stay the same, but `onTap` may be another one each time that the screen is drawn.
  const latest = useRef(props);
  latest.current = props;
  const end = useRef<() => void>(undefined);
  const draw = async () => {
    failed.value = false;
    try {
      const { drawMap } = await import('./draw');
      if (!box.current) return;
      const { view, overlays } = props;
      end.current = drawMap(box.current, { view, overlays, onTap: (point) => latest.current.onTap?.(point) });
    } catch {
      failed.value = true;
    }
  };
  useEffect(() => {
    draw();
    return () => end.current?.();
  }, []);
  return (
    <div class="map fits">
      <div class="map-ground" ref={box} role="application" aria-label="地图" />
      {failed.value && <Failed onRetry={draw}>地图加载失败</Failed>}
      {props.tools && <div class="map-tools">{props.tools}</div>}
    </div>
  );
}
