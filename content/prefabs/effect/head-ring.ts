import { picture, spot } from '../../kit';

/** Around the head that the player has chosen; its middle is the origin. */
export default spot(
  0,
  0,
  { on: [{ type: 'ClipPlayer', clips: ['clip:clip/head-ring'] }] },
  picture('2d/ui/head/chosen', -56, -56, 112, 112, { name: 'ring' }),
);
