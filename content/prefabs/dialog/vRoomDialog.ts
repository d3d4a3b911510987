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
import { STAGE_DOLL_SCALE } from './parts/doll';

const DOLL = { x: 192, y: 876 };

/** A panel at the right edge. The first node marks where it waits, beyond the edge, while it is closed. */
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
      frame('panel-plain', x, 130, w, 880, { name: `CC_node${name}Panel`, grow: 'h' }),
      items,
    ),
  );

const types = side('PartType', 432, 140, box(450, 142, 104, 850, { name: 'CC_nodeListType', grow: 'h' }));

const parts = side(
  'Part',
  388,
  184,
  // only a picture: it lies over the doll's touch area, and a touch there leads back to the types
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
  // reaches up to the chip "分类", which is up to 64 higher on tall phones
  box(0, 40, 388, 860, { name: 'CC_nodeAvatarArea' }),
  box(92, 180, 200, 700, { name: 'CC_nodeAvatarAreaGuide' }),
  spot(
    DOLL.x,
    DOLL.y,
    { name: 'CC_nodeAvatarBase' },
    frame('glow', -48, 160, 480, 760, { a: 0.7 }),
    frame('shadow', 82, 838, 220, 50),
    spot(DOLL.x, DOLL.y, { name: 'CC_nodeAvatar', scale: STAGE_DOLL_SCALE, light: ['#ffe8f1', '#fffafc'] }),
  ),
);

/** As wide as the back button allows, for the tags and the score are what the game is about. */
const HEAD = { x: 94, w: 470, middle: 329 };

const subject = box(
  HEAD.x,
  10,
  HEAD.w,
  110,
  { name: 'CC_nodeSubject' },
  frame('panel-plain', HEAD.x, 10, HEAD.w, 110),
  text('', HEAD.middle, 37, 'head', { name: 'CC_labelStageName', size: 28, max: 420 }),
  box(104, 56, 158, 54, { name: 'CC_nodeSubjectArea' }),
  spot(183, 82, { name: 'CC_nodeSubjectContent', scale: 1.36 }),
  spot(HEAD.middle, 82, { name: 'CC_nodePvpSubjects' }),
);

const BAR = { x: 262, y: 66, w: 118, h: 32 };
const STAR = { x: 398, y: 80 };

/** The score to reach, up to four digits, with its star at the end of the bar. */
const score = (name: string, fill: string, ...items: Items[]) => ({
  ...text('', 494, 82, 'number', { name, al: 'l', size: 24, fill, max: 60 }),
  items,
});

const target = box(
  258,
  54,
  296,
  56,
  { name: 'CC_nodeStageTarget', hidden: true },
  box(258, 50, 296, 64, { name: 'CC_nodeStageTargetGuide' }),
  bar(BAR.x, BAR.y, BAR.w, { name: 'CC_progressBarTarget', fill: 'bar-fill-mint', h: BAR.h }),
  score('CC_labelTargetScoreUnArrived', '#8F5F8B', icon('star-off', STAR.x, STAR.y, 46)),
  // replaces the one above when the score is reached: all turns to gold
  score(
    'CC_labelTargetScore',
    '#C46A00',
    frame('bar-fill-gold', BAR.x + 5, BAR.y + 5, BAR.w - 10, BAR.h - 10),
    spot(
      STAR.x,
      STAR.y,
      { name: 'CC_nodeTargetStar' },
      frame('glow-gold', STAR.x - 42, STAR.y - 42, 84, 84, { a: 0.8 }),
      icon('star-on', STAR.x, STAR.y, 50),
    ),
  ),
  text('', 484, 82, 'number', { name: 'CC_labelOutfitScore', al: 'r', size: 24, max: 60 }),
  text('/', 489, 82, 'number', { size: 22, fill: '#8F5F8B' }),
);

/** The button that ends dressing. Code lets it pulse once the score is reached. */
const submit = spot(
  274,
  955,
  { name: 'CC_nodeSubmit' },
  tap(
    frame('button-main-l', 174, 908, 200, 94),
    { name: 'CC_buttonSubmit' },
    icon('tick-white', 226, 949, 40, { name: 'CC_spriteSubmitNormal' }),
    icon('live', 226, 949, 44, { name: 'CC_spriteSubmitPvp', hidden: true }),
    text('完成', 292, 949, 'button-l', { name: 'CC_labelButtonSubmit', c: 'main', max: 100 }),
  ),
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
