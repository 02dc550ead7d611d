import type { ComponentChildren } from 'preact';

/** The states of a piece, each as the gallery shows it. */
export type States = Record<string, () => ComponentChildren>;
