import type { ParamsOf, ScreenId } from '../src/common/windows';

type Edition = 'dealer' | 'maker' | 'branch';
/**
 * With what each screen is opened to show itself filled, by the edition that has it; from the records as they are at
 * that moment. `npm run look` uses it.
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
