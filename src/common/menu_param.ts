import { phone } from './phone';

/** What the menu says of the screen that it opened, its `MenuParam`; null when there is nothing that can be read. */
export function menuParam<T extends object = Record<string, string | undefined>>(): Partial<T> | null {
  try {
    return JSON.parse(phone.windows.params.MenuParam as string);
  } catch {
    return null;
  }
}
