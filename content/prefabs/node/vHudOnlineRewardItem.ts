/*
 * A reward card that stacks the looks for its states in one button: the plain card, the lit card,
 * the countdown and the veil with its done mark. None of them starts hidden, so code that uses the
 * card must switch off those that do not apply.
 */
import { frame, icon, layer, picture, piece, spot, tap, text } from '../../kit';

const W = 124;
const H = 150;

export default piece(
  W,
  H,
  tap(
    frame('card', 0, 0, W, H, { name: 'CC_nodeBgLater' }),
    { name: 'CC_buttonItem' },
    frame('card-on', 0, 0, W, H, { name: 'CC_nodeBgTiming' }),
    spot(W / 2, 52, { name: 'CC_nodeEffect' }),
    icon('gold', W / 2, 50, 64),
    text('1000', W / 2, 101, 'number', { name: 'CC_labelAmount', max: W - 16 }),
    spot(
      W / 2,
      H - 8,
      { name: 'CC_nodeTime' },
      frame('countdown', 6, H - 28, W - 12, 38),
      text('00:00:00', W / 2, H - 10, 'badge', { name: 'CC_labelTime' }),
    ),
    layer(
      { name: 'CC_nodeBgGot' },
      frame('veil', 3, 3, W - 6, H - 10, { a: 0.5 }),
      picture('2d/quest/done', W / 2 - 32, H / 2 - 36, 64, 64),
    ),
  ),
);
