import { frame, spot } from '../../kit';

/** A light that pulses behind a new piece of clothing. The origin is the piece's middle. */
export default spot(
  0,
  0,
  { on: [{ type: 'ClipPlayer', clips: ['clip:clip/icon-glow'] }] },
  frame('glow', -130, -130, 260, 260, { name: 'glow' }),
  spot(0, 0, { on: [{ type: 'ParticleSystem', file: 'particle:particle/shine', positionType: 2 }] }),
);
