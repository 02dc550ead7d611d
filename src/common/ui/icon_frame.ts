import { type Attributes, h } from 'preact';

const frame = {
  width: 24,
  height: 24,
  viewBox: '0 0 24 24',
  fill: 'none',
  stroke: 'currentColor',
  'stroke-width': 2,
  'stroke-linecap': 'round',
  'stroke-linejoin': 'round',
  'aria-hidden': 'true',
};
/**
 * Draws an icon of `lucide-preact`. The build puts it in the place of the library's own way, which draws the same, but
 * makes every screen carry 1.2 kB of options that we don't use.
 */
export default ({ node }: { node: [tag: string, attributes: Attributes][] }) =>
  (props: object) =>
    h('svg', { ...frame, ...props }, ...node.map(([tag, attributes]) => h(tag, attributes)));
