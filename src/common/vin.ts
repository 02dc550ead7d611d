import type { Signal } from '@preact/signals';
import { clean } from './ui/clean';

/** @outside 17 characters, one a digit or small letter or the last a capital. An empty text is the caller's matter. */
export const checkVin = (text: string) => !text || (text.length === 17 && /[\da-z]|[A-Z]$/.test(text));

/** Whether a text is the number in a vehicle's QR code: 25 digits, which are not its VIN. */
export const isVehicleCode = (text: string) => /^\d{25}$/.test(text);

/** So many characters at the end of a VIN tell a vehicle from all others. */
const endLength = 8;

/** For a field that takes a VIN: once its last eight characters stand there, the service finds the rest. */
export const vinTyping = (value: Signal<string>, find: (end: string) => Promise<string | undefined>) => ({
  clean: clean.vin,
  async onTyped(text: string, before: string) {
    // The eighth character typed asks; deleting back to eight does not.
    if (text.length !== endLength || before.length >= endLength) return;
    // A scan gun types a whole VIN at once, and asking takes the field from it. No thumb is at a button by then.
    await new Promise((over) => setTimeout(over, 100));
    if (value.peek() !== text) return;
    const vin = await find(text);
    if (vin && value.peek().startsWith(text)) value.value = vin;
  },
});
