import { type Located, type LocateOptions, located } from '../common/location';

let locating: Promise<Located> | undefined;
/**
 * Where a photo is taken. There is no mask: it would take the tap on the next photo. Shots of the same moment share a
 * fix, since the locator answers its newest question only.
 */
export const placeOfPhoto = (options?: LocateOptions): Promise<Located> =>
  (locating ??= located({ ...options, mask: '', permission: false }).finally(() => {
    locating = undefined;
  }));
