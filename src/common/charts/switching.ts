import { chartIn } from './library';

let stop = () => {};

/** Of the listed charts, only the one touched last shows its tip. A new call takes the place of the one before. */
export function promptShowOrHidden(ids: readonly string[]): void {
  stop();
  let last: string | undefined;
  const areas = () => ids.map((id) => document.getElementById(id));
  const touch = ({ target, clientX, clientY }: PointerEvent) => {
    if (target === document.body) return;
    const touched = areas().find((area) => area?.contains(target as Node)) ?? null;
    if (touched && touched.id === last) return;
    last = touched?.id;
    for (const area of areas()) chartIn(area)?.dispatchAction({ type: 'hideTip' });
    if (!touched) return;
    const { left, top } = touched.getBoundingClientRect();
    chartIn(touched)?.dispatchAction({ type: 'showTip', x: clientX - left, y: clientY - top });
  };
  if (ids.length) document.body.addEventListener('pointerdown', touch);
  stop = () => document.body.removeEventListener('pointerdown', touch);
}
