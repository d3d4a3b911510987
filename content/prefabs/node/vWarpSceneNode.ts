import { bg, blank, blocker, dim, frame, type Icon, icon, layer, part, row, screen, text } from '../../kit';

/** A picture of the place that is opened. Code loads it when needed, as all five would slow down the game's start. */
const flag = (name: string) => blank(88, 114, 400, 540, { name: `CC_node${name}Flag`, a: 0 });

const steps: Icon[] = [
  'part-shoes',
  'part-socks',
  'part-dress',
  'part-hairdeco',
  'part-gloves',
  'part-handdeco',
];
const middle = (n: number) => 98 + n * 76;

export default screen(
  layer(
    { name: 'CC_nodeRoot' },
    layer(
      { name: 'CC_nodeContainer', hidden: true },
      // shows while the picture of the sky has to be loaded again
      dim(1, { color: '#D9CFF7' }),
      bg('sky'),
      frame('glow', -40, 40, 656, 760, { a: 0.8 }),
      frame('panel', 66, 92, 444, 592),
      frame('well', 88, 114, 400, 540),
      // shows until the picture of the place has loaded
      icon('part-dress', 288, 384, 120, { a: 0.3 }),
      flag('Pkmirror'),
      flag('Room'),
      flag('Sgame'),
      flag('Pvp'),
      flag('Suit'),
      part('hairdeco/ribbon', 470, 112, 100, { rot: 14 }),
      part('shoes/cake', 92, 650, 90, { rot: -12 }),
      frame('spark', 40, 96, 40, 40),
      frame('spark', 508, 600, 30, 30),
      layer(
        { name: 'CC_nodeLoadPerformance', hidden: true },
        row(
          66,
          688,
          444,
          36,
          { gap: 10 },
          text('小汐出发啦', 0, 706, 'label', { name: 'CC_labelProcess' }),
          text('', 0, 706, 'label', { name: 'CC_labelLoadTip' }),
        ),
        // a pale dot for each step, which code covers with an icon once the step is done
        steps.map((_, n) => [
          frame('round-white', middle(n) - 34, 730, 68, 74),
          frame('page-off', middle(n) - 8, 755, 16, 16, { a: 0.5 }),
        ]),
        layer(
          { name: 'CC_nodeProgressLayout' },
          steps.map((role, n) =>
            icon(role, middle(n), 763, 46, { name: `CC_nodeProgressIcon${n + 1}`, a: 0 }),
          ),
        ),
      ),
    ),
    layer(
      { name: 'CC_nodeBottomTips', hidden: true },
      frame('panel-plain', 48, 836, 480, 92),
      text('', 288, 879, 'body', { name: 'CC_nodeLabelTips', size: 22, wrap: 420, lh: 1.3 }),
    ),
    blocker({ name: 'CC_nodeFront', hidden: true }),
  ),
);
