import type { ComponentChildren } from 'preact';

/** One of the figures that stand side by side. */
export const Figure = ({ name, children }: { name: string; children: ComponentChildren }) => (
  <div class="figure">
    <small>{name}</small>
    <b>{children}</b>
  </div>
);
