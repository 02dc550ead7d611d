export const closeKeyboard = () => (document.activeElement as HTMLElement | null)?.blur();
