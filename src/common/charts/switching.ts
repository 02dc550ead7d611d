import { chartIn } from './library';

let stop = () => {};

/** Of the listed charts, only the one tapped last shows its tip. A new call takes the place of the one before. */
export function promptShowOrHidden(ids: readonly string[]): void {
  stop();
  let last: string | undefined;
  let down: PointerEvent | undefined;
  const areas = () => ids.map((id) => document.getElementById(id));
  const press = (event: PointerEvent) => {
    down = event;
  };
  const lift = ({ target, clientX, clientY }: PointerEvent) => {
    const moved = down && Math.hypot(clientX - down.clientX, clientY - down.clientY) > 10;
    // A scroll changes nothing, nor does a tap on the bare page.
    if (moved || target === document.body) return;
    const touched = areas().find((area) => area?.contains(target as Node));
    // Inside one chart, the chart library moves the tip by itself.
    if (touched && touched.id === last) return;
    last = touched?.id;
    for (const area of areas()) {
      chartIn(area)?.dispatchAction({ type: 'hideTip' });
      // `hideTip` leaves the line at the tapped place; this takes the line away.
      chartIn(area)?.dispatchAction({ type: 'updateAxisPointer', currTrigger: 'leave' });
    }
    if (!touched) return;
    const { left, top } = touched.getBoundingClientRect();
    chartIn(touched)?.dispatchAction({ type: 'showTip', x: clientX - left, y: clientY - top });
  };
  if (ids.length) {
    document.body.addEventListener('pointerdown', press);
    document.body.addEventListener('pointerup', lift);
  }
  stop = () => {
    document.body.removeEventListener('pointerdown', press);
    document.body.removeEventListener('pointerup', lift);
  };
}
