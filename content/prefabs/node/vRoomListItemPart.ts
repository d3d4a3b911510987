/*
 * A furniture piece in the room's list: a slot with the icon, stars and marks on top, inside one
 * button. The marks for worn and recommended and the price start hidden, while the video tag
 * starts visible.
 */
import { blank, box, frame, icon, piece, row, spot, stars, tap, text } from '../../kit';

/**
 * The tick is a child of the badge, so showing or hiding CC_spriteUsed takes both along.
 */
const worn = {
  ...frame('round-rose', 112, 92, 38, 41, { name: 'CC_spriteUsed', hidden: true }),
  items: [icon('tick-white', 131, 111, 25)],
};

/**
 * The Widget repeats the frame's offsets of -6 and 3, so change both together.
 */
const trial = {
  ...frame('tag-video', -6, 3, 74, 38, {
    name: 'CC_nodeLockFlag',
    on: [{ type: 'Widget', left: -6, top: 3 }],
  }),
  items: [icon('video', 22, 20, 30, { name: 'CC_spriteAdFlag' })],
};

export default piece(
  152,
  169,
  tap(
    box(0, 0, 152, 169),
    { name: 'CC_buttonBg' },
    frame('slot-1', 0, 0, 152, 169, { name: 'CC_spriteBg' }),
    spot(88, 68, { name: 'CC_nodeIcon' }, blank(29, 9, 118, 118, { name: 'CC_spriteIcon' })),
    stars(0, 78, 142, 22.6),
    spot(78, 142, { name: 'CC_nodeLevel' }),
    spot(22, 26, { name: 'CC_nodeSubject' }),
    trial,
    worn,
    // juts out over the corner, so as not to cover the piece
    box(
      92,
      -1,
      66,
      33,
      { name: 'CC_nodeRecommandFlag', hidden: true },
      frame('tag-new', 92, -1, 66, 33, { flip: true }),
      text('推荐', 129, 14, 'badge', { size: 20 }),
    ),
    row(
      20,
      104,
      112,
      30,
      { name: 'CC_nodePrice', hidden: true },
      icon('gold', 0, 119, 28, { name: 'CC_spritePriceUnit' }),
      text('', 0, 119, 'number', { name: 'CC_labelPrice' }),
    ),
  ),
);
