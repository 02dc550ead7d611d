/** Runs at most so many tasks at a time; the others wait for their turn. */
export function makeTurns(most: number) {
  let running = 0;
  const queue: (() => void)[] = [];
  return async <T>(act: () => Promise<T>): Promise<T> => {
    while (running >= most) await new Promise<void>((go) => queue.push(go));
    running++;
    try {
      return await act();
    } finally {
      running--;
      queue.shift()?.();
    }
  };
}
