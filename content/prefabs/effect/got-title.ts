import { frame, spot, text } from '../../kit';

const STEP = 41;

/** The title "恭喜获得": a ribbon unrolls, then the signs jump up one by one. The origin is the ribbon's middle. */
export default spot(
  0,
  0,
  { on: [{ type: 'ClipPlayer', clips: ['clip:clip/got-title'] }] },
  frame('ribbon', -215, -48, 430, 96, { name: 'ribbon' }),
  [...'恭喜获得'].map((letter, i) =>
    text(letter, (i - 1.5) * STEP, -10, 'title', { name: `letter${i + 1}` }),
  ),
  spot(0, 0, { on: [{ type: 'ParticleSystem', file: 'particle:particle/twinkle-title', positionType: 2 }] }),
);
