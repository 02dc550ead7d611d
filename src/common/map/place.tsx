import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { type PlaceOptions, placeText } from './places';

interface PlaceProps extends PlaceOptions {
  lng: unknown;
  lat: unknown;
  /** Shown until the address is known. */
  children?: ComponentChildren;
}
/** Where something is, in words. Only places that are shown are asked for. */
export function Place({ lng, lat, children, ...options }: PlaceProps) {
  const text = useSignal<string>();
  useEffect(() => {
    let wanted = true;
    text.value = undefined;
    placeText(lng, lat, options).then((found) => {
      if (wanted) text.value = found;
    });
    return () => {
      wanted = false;
    };
  }, [lng, lat]);
  return <>{text.value ?? children}</>;
}
