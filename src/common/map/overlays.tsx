import type { ReadonlySignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import type { Point } from '../coordinates';

/**
 * What the map shows: a point at a zoom level, or all of some points. The levels are those of the services: at 18 a
 * pixel is a metre, each level below doubles it. Without a level the map keeps the one that the user has chosen. When a
 * view is set again, the map goes there again, wherever the user has moved it.
 */
export type View = { at: Point; zoom?: number } | { fit: Point[] };
export const countryView: View = { at: { lng: 104.2, lat: 36.6 }, zoom: 3.9 };

interface Stroke {
  /** Any colour of CSS, so a token too. */
  colour?: string;
  /** In pixels. */
  width?: number;
  opacity?: number;
  /** How dense the inside is, from 0 to 1. */
  fill?: number;
}
/** What lies on the map, in the order in which it is drawn. Markers stand above all else, the southern before the northern. */
export type Overlay =
  | {
      marker: Point;
      /** A pin when left out; else anything small: a picture, a label, a box with an arrow. */
      children?: ComponentChildren;
      /** The pixel of the children that stands on the point, from their left top corner. */
      anchor?: [x: number, y: number];
      /** Its name for those who can't see it. */
      name?: string;
      onTap?: () => void;
    }
  /** The radius is in metres. */
  | ({ circle: Point; radius: number } & Stroke)
  /** Many small things, each of so many pixels. */
  | { dots: Point[]; size: number; colour: string }
  /** Rings inside a ring are holes. */
  | ({ polygon: Point[][] } & Stroke)
  | ({ line: Point[] } & Stroke);

export interface MapProps {
  view: ReadonlySignal<View>;
  overlays?: ReadonlySignal<Overlay[]>;
  onTap?: (point: Point) => void;
  /** Buttons in the corner of the map. */
  tools?: ComponentChildren;
}

/** The map's own marker, with a character in it where several must be told apart. Its point is at (13, 35). */
export const Pin = ({ colour = 'var(--brand)', children }: { colour?: string; children?: string }) => (
  <svg class="map-pin" width="26" height="37" viewBox="0 0 26 37" aria-hidden="true">
    <ellipse cx="13" cy="35" rx="5" ry="1.6" />
    <path d="M13 35C10 28 1.5 21.5 1.5 12.5a11.5 11.5 0 0 1 23 0C24.5 21.5 16 28 13 35z" style={{ fill: colour }} />
    {children ? (
      <text x="13" y="17">
        {children}
      </text>
    ) : (
      <circle cx="13" cy="12.5" r="4.2" />
    )}
  </svg>
);
