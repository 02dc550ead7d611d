/** A whole number without the point that may have been typed behind it. */
export const whole = (text: string) => text.replace(/\.$/, '');
