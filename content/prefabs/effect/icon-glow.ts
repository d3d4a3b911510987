import { frame, spot } from '../../kit';

/** Breathes behind a new piece of clothing; its middle is the origin. */
export default spot(
  0,
  0,
  { on: [{ type: 'ClipPlayer', clips: ['clip:clip/icon-glow'] }] },
  frame('glow', -130, -130, 260, 260, { name: 'glow' }),
  spot(0, 0, { on: [{ type: 'ParticleSystem', file: 'particle:particle/shine', positionType: 2 }] }),
);
