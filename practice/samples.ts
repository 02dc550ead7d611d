import type { ParamsOf, ScreenId } from '../src/common/windows';

type Edition = 'dealer' | 'maker' | 'branch';
/**
 * The parameters with which each screen opens filled, by the edition that has the screen; made from the records as they
 * are at that moment. `npm run look` uses them.
 */
export type Samples = Partial<Record<Edition, { [S in ScreenId]?: () => ParamsOf<S> }>>;

const files = import.meta.glob<{ samples: Samples }>('./*/*samples.ts', { eager: true });

/** Every screen that has a sample, with its edition and parameters. */
export const allSamples = () =>
  Object.values(files).flatMap(({ samples }) =>
    Object.entries(samples).flatMap(([edition, screens]) =>
      Object.entries(screens).map(([screen, params]) => ({ screen, edition, params: params() })),
    ),
  );
