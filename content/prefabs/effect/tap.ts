/*
 * Plays a clip and particles together at the origin, around a heart that starts fully transparent.
 */
import { picture, spot } from '../../kit';

export default spot(
  0,
  0,
  {
    on: [
      { type: 'ClipPlayer', clips: ['clip:clip/tap'] },
      { type: 'ParticleSystem', file: 'particle:particle/tap' },
    ],
  },
  picture('2d/particle/heart-rose', -17, -17, 34, 34, { name: 'heart', a: 0 }),
);
