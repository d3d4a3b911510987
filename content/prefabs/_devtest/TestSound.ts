/*
 * Two labelled sliders beside an empty list, on the shared test scene. Both come from one helper,
 * so they differ in label and height alone.
 */
import { box, frame, pin, text } from '../../kit';
import { list, testScene } from './testScene';

/**
 * `y` is the middle of the bar. The label is part of the node names, and the Slider finds its knob
 * through `node:handle…`, so two sliders on one scene need different labels.
 */
const slider = (label: string, y: number) =>
  pin(
    0.5,
    0,
    text(label, 420, y - 44, 'number', { fill: '#FFFFFF' }),
    box(
      320,
      y - 32,
      200,
      64,
      { name: `CC_slider${label}`, on: [{ type: 'Slider', handle: `node:handle${label}` }] },
      frame('bar', 320, y - 15, 200),
      frame('round', 386, y - 34, 68, 74, { name: `handle${label}` }),
    ),
  );

export default testScene(list(900), slider('Music', 190), slider('Effect', 330));
