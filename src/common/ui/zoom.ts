/** How a picture is looked at: its size against the fitting one, and how far its middle has been moved. */
interface View {
  scale: number;
  x: number;
  y: number;
}
interface Size {
  width: number;
  height: number;
}
export const wholePicture: View = { scale: 1, x: 0, y: 0 };
const largestScale = 5;

/** Scales around a point, which stays where the finger is; points count from the middle of the screen. */
export function zoomAt(view: View, scale: number, point: { x: number; y: number }): View {
  const to = Math.min(Math.max(scale, 1), largestScale);
  const moved = (middle: number, finger: number) => finger - ((finger - middle) * to) / view.scale;
  return { scale: to, x: moved(view.x, point.x), y: moved(view.y, point.y) };
}

/** Keeps the picture's edges at the screen's edges, or its middle in the middle where it is smaller than the screen. */
export function keepInside({ scale, x, y }: View, picture: Size, screen: Size): View {
  // A picture that hasn't come yet has no size.
  const fit = Math.min(screen.width / (picture.width || 1), screen.height / (picture.height || 1)) * scale;
  const held = (moved: number, side: keyof Size) => {
    const room = Math.max((picture[side] * fit - screen[side]) / 2, 0);
    return Math.min(Math.max(moved, -room), room);
  };
  return { scale, x: held(x, 'width'), y: held(y, 'height') };
}
