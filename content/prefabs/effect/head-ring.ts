import { picture, spot } from '../../kit';

/** A ring around the chosen head. The origin is its middle. */
export default spot(
  0,
  0,
  { on: [{ type: 'ClipPlayer', clips: ['clip:clip/head-ring'] }] },
  picture('2d/ui/head/chosen', -56, -56, 112, 112, { name: 'ring' }),
);
