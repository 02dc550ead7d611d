import './paper.css';
import type { ComponentChildren } from 'preact';
import type { PaperKind } from './reviews';

const lines = 'M24 52h112v4H24zM24 66h96v4H24zM24 80h104v4H24z';
/** A letter ends with a signature, a settlement sheet is a table of sums. */
const shapes = {
  '01': `${lines}M24 94h112v4H24zM24 108h72v4H24zM24 122h104v4H24zM24 172h44v4H24zM92 172h44v4H92z`,
  '02': 'M24 48h112v14H24zM24 70h64v5H24zM108 70h28v5h-28zM24 88h64v5H24zM108 88h28v5h-28zM24 106h64v5H24zM108 106h28v5h-28zM24 124h112v2H24zM92 136h44v10H92zM24 172h44v4H24z',
};

/** Stands in for a paper that has no photo yet. `children` lie on top of it: a text, or a way to take the photo. */
export const BlankPaper = ({ kind, children }: { kind: PaperKind; children?: ComponentChildren }) => (
  <span class="paper-blank">
    <svg viewBox="0 0 160 200" aria-hidden="true">
      <path
        fill-rule="evenodd"
        d={`M8 0h144a8 8 0 0 1 8 8v184a8 8 0 0 1-8 8H8a8 8 0 0 1-8-8V8a8 8 0 0 1 8-8zM4 8v184a4 4 0 0 0 4 4h144a4 4 0 0 0 4-4V8a4 4 0 0 0-4-4H8a4 4 0 0 0-4 4zM52 22h56v9H52z${shapes[kind]}`}
      />
    </svg>
    {children}
  </span>
);
