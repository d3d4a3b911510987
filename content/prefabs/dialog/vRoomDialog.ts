import {
  back,
  bar,
  blank,
  blocker,
  box,
  button,
  frame,
  type Items,
  icon,
  layer,
  pin,
  round,
  screen,
  spot,
  sticker,
  tap,
  text,
  title,
} from '../../kit';

/** The painted places are made for a doll of this height. */
const DOLL = { x: 192, y: 876, scale: 720 / 900 };

/** A panel at the right edge, and beyond the edge the place where it waits. */
const side = (name: string, x: number, w: number, ...items: Items[]) =>
  pin(
    1,
    0,
    spot(x + w / 2 + 290, 570, { name: `CC_node${name}RootHideHolder` }),
    box(
      x,
      130,
      w,
      880,
      { name: `CC_node${name}RootBase`, grow: 'h', on: [{ type: 'TouchBlocker' }] },
      frame('panel-plain', x, 130, w, 880, { grow: 'h' }),
      items,
    ),
  );

const types = side('PartType', 432, 140, box(450, 142, 104, 850, { name: 'CC_nodeListType', grow: 'h' }));

const parts = side(
  'Part',
  388,
  184,
  // it lies over her, so touching it brings the kinds of clothes back as touching her does
  pin(
    0,
    0,
    frame('chip-off', 300, 140, 84, 60),
    text('‹ 分类', 341, 167, 'badge', { fill: '#5B2A56', size: 22 }),
  ),
  layer(
    { name: 'CC_nodeRootPart' },
    box(394, 142, 172, 850, { name: 'CC_nodeListPart', grow: 'h' }),
    layer(
      { name: 'CC_nodeNoPart', hidden: true },
      sticker('free-dress', 480, 520, 84, { a: 0.6 }),
      text('暂无部件', 480, 590, 'note', { size: 24 }),
    ),
  ),
);

const her = pin(
  1,
  0.5,
  box(0, 120, 388, 780, { name: 'CC_nodeAvatarArea' }),
  box(92, 180, 200, 700, { name: 'CC_nodeAvatarAreaGuide' }),
  spot(
    DOLL.x,
    DOLL.y,
    { name: 'CC_nodeAvatarBase' },
    frame('glow', -48, 160, 480, 760, { a: 0.7 }),
    frame('shadow', 82, 838, 220, 50),
    spot(DOLL.x, DOLL.y, { name: 'CC_nodeAvatar', scale: DOLL.scale }),
  ),
);

const subject = box(
  96,
  12,
  384,
  106,
  { name: 'CC_nodeSubject' },
  frame('panel-plain', 96, 12, 384, 106),
  text('', 288, 41, 'head', { name: 'CC_labelStageName', size: 28, max: 340 }),
  box(110, 60, 136, 44, { name: 'CC_nodeSubjectArea' }),
  spot(178, 82, { name: 'CC_nodeSubjectContent' }),
  spot(288, 82, { name: 'CC_nodePvpSubjects' }),
);

/** The score to reach stands behind the bar, its star shines once it is reached. */
const score = (name: string, star: 'star-on' | 'star-off', fill: string) => ({
  ...text('', 438, 81.5, 'number', { name, size: 24, fill }),
  items: [icon(star, 402, 80, 38)],
});

const target = box(
  246,
  58,
  222,
  46,
  { name: 'CC_nodeStageTarget', hidden: true },
  box(246, 58, 222, 46, { name: 'CC_nodeStageTargetGuide' }),
  bar(250, 66, 156, { name: 'CC_progressBarTarget', fill: 'bar-fill-mint', h: 32 }),
  score('CC_labelTargetScoreUnArrived', 'star-off', '#8F5F8B'),
  score('CC_labelTargetScore', 'star-on', '#12936C'),
);

const submit = tap(
  frame('button-main-l', 174, 908, 200, 94),
  { name: 'CC_buttonSubmit' },
  icon('tick-white', 226, 949, 40, { name: 'CC_spriteSubmitNormal' }),
  icon('live', 226, 949, 44, { name: 'CC_spriteSubmitPvp', hidden: true }),
  text('完成', 292, 949, 'button-l', { name: 'CC_labelButtonSubmit', c: 'main', max: 100 }),
);

export default screen(
  blocker(),
  pin(1, 0.5, blank(-192, -64, 768, 1152, { name: 'CC_spriteBg' })),
  layer(
    { name: 'CC_nodeLayoutContent' },
    layer(
      { name: 'CC_nodeUIRoot', a: 0 },
      pin(0, 0, frame('scrim-top', 0, 0, 576, 150, { a: 0.45, grow: 'w' })),
      her,
      layer(
        { name: 'CC_nodeCenterTop' },
        pin(0.5, 0, title('', 14, 330, { name: 'CC_nodeTitle' }), subject, target),
      ),
      types,
      parts,
      layer(
        { name: 'CC_nodeLeftBottom' },
        pin(1, 1, button('plain', 'l', '重置', 92, 955, 150, { name: 'CC_buttonReset' }), submit),
      ),
      layer(
        { name: 'CC_nodeLeftTop' },
        back(),
        pin(
          0,
          0,
          round('share', 48, 140, { name: 'CC_buttonShare', hidden: true }),
          text('', 14, 190, 'note', { name: 'CC_labelDebugTip', al: 'l' }),
        ),
      ),
    ),
  ),
  blocker({ name: 'CC_nodeMask' }),
);
