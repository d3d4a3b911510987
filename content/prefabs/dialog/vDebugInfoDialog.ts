/*
 * A dimmed backdrop with a menu spot at the top and a card below; card and info area grow
 * together.
 */
import { bg, box, dim, frame, pin, screen, spot } from '../../kit';

export default screen(
  bg('stage', { on: [{ type: 'TouchBlocker' }] }),
  dim(0.5),
  pin(0.5, 0, spot(2, 8, { name: 'CC_nodeMenu' })),
  frame('card', 8, 252, 560, 764, { grow: 'h' }),
  box(14, 260, 548, 744, { name: 'CC_nodeInfo', grow: 'h' }),
);
