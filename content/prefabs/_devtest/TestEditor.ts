/*
 * Lays a touch-blocking backdrop over the screen and pins one tip to its top centre.
 */
import { dim, layer, pin, screen, text } from '../../kit';

export default screen(
  layer({ name: 'CC_layoutBg', on: [{ type: 'TouchBlocker' }] }, dim(1, { color: '#6B5480' })),
  pin(
    0.5,
    0,
    text('温馨提示：双击最大化窗口。', 288, 40, 'note', { name: 'CC_labelWindowsTip', fill: '#FFFFFF' }),
  ),
);
