/** The general pieces: those that every screen carries, and those that only a screen with fields loads. */
export * from './basics';
export * from './rows';
export * from './tabs';
export * from './title_choice';
export * from './typing';
