import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { placeText } from './places';

interface PlaceProps extends NonNullable<Parameters<typeof placeText>[2]> {
  lng: unknown;
  lat: unknown;
  /** Stands there until the address is known. */
  children?: ComponentChildren;
}
/** Where something is, in words. Only places that are shown are asked for. */
export function Place({ lng, lat, children, ...texts }: PlaceProps) {
  const text = useSignal<string | undefined>(undefined);
  useEffect(() => {
    let wanted = true;
    text.value = undefined;
    placeText(lng, lat, texts).then((found) => {
      if (wanted) text.value = found;
    });
    return () => {
      wanted = false;
    };
  }, [lng, lat]);
  return <>{text.value ?? children}</>;
}
