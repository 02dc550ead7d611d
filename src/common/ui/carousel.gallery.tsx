import { Carousel } from './carousel';
import type { States } from './states';

const colours = ['#0f62c9', '#12a5a8', '#a85b00'];
const place = { position: 'relative', aspectRatio: '4 / 3' };
const slide = (colour: string) => <div style={{ height: '100%', background: colour }} />;
export default {
  several: () => (
    <div style={place}>
      <Carousel of={colours} slide={slide} />
    </div>
  ),
  one: () => (
    <div style={place}>
      <Carousel of={colours.slice(0, 1)} slide={slide} />
    </div>
  ),
} satisfies States;
