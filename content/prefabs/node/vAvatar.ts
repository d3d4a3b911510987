import { piece, sticker } from '../../kit';

// the origin is the ground between her feet
export default piece(
  0,
  0,
  sticker('part-dress', 0, -450, 96, {
    name: 'CC_nodeLoading',
    hidden: true,
    on: [{ type: 'ClipPlayer', clips: ['clip:clip/waiting'], playOnLoad: true }],
  }),
);
