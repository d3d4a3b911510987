/*
 * A small waiting panel with a wreath, a percentage in its middle and a line of text below. The
 * panel and the touch blocker start hidden and are switched separately.
 */
import { blocker, frame, icon, layer, screen, spot, text } from '../../kit';

const PETALS = 8;
const [x, y, radius] = [288, 486, 56];

/** A ring of blossoms that grow in size and strength along the way. Code turns it. */
const wreath = Array.from({ length: PETALS }, (_, n) => {
  // Starts at the top and runs clockwise: n = 2 gives 90° and lands at 344, 486.
  const angle = (n * 2 * Math.PI) / PETALS;
  // Runs from 1/8 to 1, so sizes go from 22 to 36.
  const share = (n + 1) / PETALS;
  const size = 20 + 16 * share;
  return icon('tag-fresh', x + radius * Math.sin(angle), y - radius * Math.cos(angle), size, {
    a: 0.35 + 0.65 * share,
  });
});

export default screen(
  layer(
    { name: 'CC_nodeRoot' },
    blocker({ name: 'CC_nodeFront', hidden: true }),
    layer(
      { name: 'CC_nodeContainer', hidden: true },
      frame('panel-plain', 173, 388, 230, 230),
      spot(x, y, { name: 'CC_nodeLoadingFlag' }, wreath),
      text('0%', x, y, 'number', { name: 'CC_labelProcess' }),
      text('资源准备中', x, 578, 'body', { name: 'CC_labelLoadTip', size: 22 }),
    ),
  ),
);
