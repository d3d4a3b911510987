/*
 * Builds the main screen as a tree of kit items, each with fixed coordinates on a field 576 wide
 * and 1024 high. Small helpers turn a name and a place into tappable pieces, constants gather
 * these into groups, and the exported screen stacks the groups from back to front. Pins tie a
 * group to a side or corner, so its numbers hold relative to that point. Much starts hidden or at
 * a: 0 and shows up when code asks for it by its CC_ name, which makes those names a contract with
 * the code.
 */
import {
  blank,
  blocker,
  box,
  dim,
  door,
  frame,
  type Icon,
  icon,
  layer,
  pin,
  row,
  screen,
  spot,
  sticker,
  tap,
  text,
} from '../../kit';

/**
 * Gives the options for a tap or a door: button('Sign') becomes { name: 'CC_buttonSign', hidden:
 * false }. The prefix is added here, so callers pass the bare name.
 */
const button = (name: string, hidden = false) => ({ name: `CC_button${name}`, hidden });

/** The host's services: plain icons in a strip. */
const service = (name: string, role: Icon, hidden = false) =>
  tap(icon(role, 57, 135, 36), button(name, hidden));

/** A way to play: spread over the dock. */
const play = (name: string, role: Icon, string: string, n: number, hidden = false) => {
  // Centres are 113 apart: 62, 175, 288, 401 and 514 for n from 0 to 4.
  const x = 62 + n * 113;
  // Each of the five places has its own pin in the middle of its fifth, 0.1 for n = 0 and 0.9 for
  // n = 4, so the places spread with the width instead of staying bunched in the centre. A sixth
  // place would need the 5 and the step of 113 changed together.
  return pin(
    (n + 0.5) / 5,
    1,
    tap(
      box(x - 44, 900, 88, 108),
      button(name, hidden),
      sticker(role, x, 934, 64),
      // above the stars of a badge
      text(string, x, 989, 'number', { z: 30001 }),
    ),
  );
};

/**
 * One list feeds both sets of boards, so their node names stay in step. The name goes into node
 * names and the role picks the icon, independently: Hair carries part-shoes. The x and y count for
 * the merge board alone.
 */
const boards = [
  { name: 'Dress', role: 'part-dress', x: 62, y: 274 },
  { name: 'Hair', role: 'part-shoes', x: 60, y: 396 },
  { name: 'HandDeco', role: 'part-handdeco', x: 96, y: 152 },
  { name: 'HairDeco', role: 'part-hairdeco', x: 506, y: 208 },
  { name: 'Wing', role: 'part-wing', x: 518, y: 338 },
] as const;

/** What a board earns, beside her on the merge board. */
const merged = boards.map(({ name, role, x, y }) =>
  box(
    x - 34,
    y - 34,
    68,
    74,
    { name: `CC_nodeOutput${name}Merge`, a: 0 },
    frame('round-white', x - 34, y - 34, 68, 74, { name: `CC_nodeOutput${name}MergeBg` }),
    icon(role, x, y - 6, 52),
    text('Lv0', x, y + 27, 'label', { name: `CC_labelName${name}Merge`, size: 21 }),
  ),
);

/**
 * The same boards as small pills for the income line. All five are built at x 0, and the row in
 * income sets them side by side: 5 × 76 plus 4 gaps of 4 makes 396, just inside its 400.
 */
const earned = boards.map(({ name, role }) =>
  box(
    0,
    168,
    76,
    36,
    { name: `CC_nodeOutput${name}Hud`, a: 0 },
    frame('pill-dark', 0, 168, 76, 36),
    icon(role, 18, 186, 28),
    text('Lv0', 50, 186, 'badge', { name: `CC_labelName${name}Hud`, max: 40 }),
  ),
);

/**
 * The number and its unit share a row, so the unit follows as the number gets longer. The bonus
 * has a box of its own from 218 to 276, inside the pill that ends at 280.
 */
const income = pin(
  0.5,
  0,
  layer(
    { name: 'CC_nodeOutputInfo', a: 0 },
    frame('pill-dark', 80, 66, 200, 34),
    icon('gold', 98, 83, 24),
    row(
      112,
      66,
      104,
      34,
      {},
      text('99999', 0, 83, 'number', { name: 'CC_labelTotalOutput', size: 20, fill: '#FFE68A' }),
      text('/秒', 0, 83, 'number', { size: 20, fill: '#FFFFFF' }),
    ),
    box(
      218,
      66,
      58,
      34,
      { name: 'CC_nodeOutputAddtition' },
      icon('gold-up', 228, 83, 18),
      text('66%', 238, 83, 'number', {
        name: 'CC_labelTotalOutputAddtition',
        al: 'l',
        size: 20,
        fill: '#9FF3D2',
        max: 38,
      }),
    ),
    row(88, 168, 400, 36, { name: 'CC_nodeOutputInfoContent', gap: 4 }, earned),
  ),
);

/**
 * The bar's 552 fits eight icons: 24 + 8 × 66. Every entry is drawn at the same spot and starts
 * hidden, so the entries on show must be counted and spread at run time. The four FindMe buttons
 * sit in a box that is hidden too: to see one, both it and the box must be shown.
 */
const strip = pin(
  0.5,
  0,
  // as long as its icons: 24 and 66 for each
  frame('chip-off', 12, 108, 552, 58, { name: 'CC_nodeStrip', hidden: true }),
  spot(
    57,
    135,
    { name: 'CC_nodeLeftToRightTopContent' },
    box(
      25,
      103,
      64,
      64,
      { name: 'CC_nodeFindedMe', hidden: true },
      service('FindMeBaidu', 'find-me', true),
      service('FindMeToutiao', 'find-me', true),
      service('FindMeDouyin', 'find-me', true),
      service('FindMeWeiXin', 'find-me', true),
    ),
    service('AddShortCut', 'shortcut', true),
    service('Share', 'share', true),
    service('Notice', 'notice', true),
    service('MoreWonderful', 'find-more', true),
    service('MoreGameBox', 'game-box', true),
    service('WishPool', 'tag-shiny', true),
    service('OneGift', 'gift-box', true),
    service('DiamondGift', 'gem', true),
    service('Mall', 'shop', true),
    tap(
      icon('time', 57, 128, 32),
      button('LimitActivity', true),
      text('余8天', 57, 154, 'badge', { name: 'CC_labelLimitActivity', fill: '#5B2A56' }),
    ),
    service('OpNcov', 'health', true),
    // its field is spelled so
    tap(icon('gift-box', 57, 135, 40), { name: 'CC_buttoneExchange', hidden: true }),
    tap(
      box(25, 103, 64, 64),
      button('VideoShare', true),
      icon('recording', 57, 135, 36, { name: 'CC_spriteRecording' }),
      icon('video', 57, 135, 36, { name: 'CC_spriteRecorded', hidden: true }),
    ),
  ),
);

/**
 * Doors stand 100 apart, from 169 down. On the left three share the first place, two of them
 * hidden. The row on the right gets its origin on the column's axis: 528 is 120 of its 160 from
 * the left edge, hence 0.75. The yellow button in below does the same with 144 of 184.
 */
const columns = [
  pin(
    0,
    0,
    spot(48, 169, { name: 'CC_nodeLeftTop' }),
    spot(
      48,
      169,
      { name: 'CC_nodeLeftToRightTop2Content' },
      door('offer', '活动', 48, 169, button('AdH5', true)),
      door('welfare', '福利', 48, 169, button('Welfare', true)),
      door('daily-task', '每日', 48, 169, button('DailyTask')),
      door('suit-card', '套装卡', 48, 269, button('SuitCard')),
    ),
  ),
  pin(
    1,
    0,
    spot(
      528,
      169,
      { name: 'CC_nodeRightTopContent' },
      {
        ...row(
          408,
          119,
          160,
          100,
          { name: 'CC_nodeChannelRecommendAndJumpGame1', align: 'end', hidden: true },
          box(0, 119, 80, 100, { name: 'CC_nodeJumpGame1', hidden: true }),
          box(0, 119, 80, 100, { name: 'CC_nodeChannelRecommend', hidden: true }),
        ),
        // a second game stands inwards
        x: 528,
        anchor: [0.75, 0.5],
      },
      door('sign', '签到', 528, 169, button('Sign')),
      door('rank', '排行', 528, 269, button('Rank')),
      door('shop', '商城', 528, 369, button('Shop')),
      door('collection', '收藏', 528, 469, button('Collection')),
    ),
  ),
  pin(0, 0.5, tap(box(-32, 540, 64, 70), button('JumpOtherGame2', true))),
];

/** The yellow button and the other ways to dress and play above it. */
const below = pin(
  1,
  1,
  spot(
    528,
    839,
    { name: 'CC_nodeRightDown' },
    {
      ...tap(
        box(384, 790, 184, 98),
        button('Speed'),
        box(
          384,
          790,
          184,
          98,
          { name: 'CC_nodeButtonSpeedContent' },
          frame('button-main-l', 384, 790, 184, 98),
          sticker('merge', 432, 826, 70),
          text('合成', 508, 829, 'button-l', { c: 'main' }),
        ),
      ),
      x: 528,
      anchor: [144 / 184, 0.5],
    },
    door('free-dress', '搭配', 528, 739, button('FreeDress')),
    door('small-game', '小游戏', 528, 639, button('SmallGame')),
  ),
);

/**
 * The two labels at 80, 856 take turns: the call to go on shows first, the one for the reward
 * starts hidden. Their max of 112 ends them at 192, within the card's edge at 202.
 */
const quest = pin(
  0,
  1,
  tap(
    frame('card', 12, 806, 190, 80),
    button('MainQuestPlot', true),
    blank(17, 813, 58, 58, { name: 'CC_spriteMainQuestPlot' }),
    text('主线任务', 80, 828, 'note', { al: 'l' }),
    text('合成', 80, 856, 'number', { name: 'CC_labelMainQuestPlotGo', al: 'l', size: 22, max: 112 }),
    text('领取奖励', 80, 856, 'number', {
      name: 'CC_labelMainQuestPlotReward',
      al: 'l',
      size: 22,
      max: 112,
      fill: '#E0407E',
      hidden: true,
    }),
  ),
);

/**
 * Places are shared on purpose: PkMirror and PkMirrorActivity both take slot 3, Jigsaw and
 * Halloween both stand at 48, 739. At most one of each pair should be visible. The dock reaches 12
 * past both sides, so its ends stay out of sight.
 */
const season = layer(
  { name: 'CC_nodeSun' },
  pin(
    0,
    1,
    door('jigsaw', '拼图', 48, 739, button('Jigsaw', true)),
    spot(
      48,
      739,
      { name: 'CC_nodeHalloween' },
      door('halloween', '万圣节', 48, 739, button('Halloween', true)),
    ),
  ),
  layer(
    { name: 'CC_nodeSunContent' },
    pin(0, 1, frame('dock', -12, 914, 600, 124, { grow: 'w' })),
    pin(
      0.5,
      1,
      play('DailyQuest', 'notice', '通告', 0),
      play('Pvp', 'live', '直播', 1),
      play('Suit', 'suit', '套装', 2),
      play('PkMirror', 'duel', '对决', 3),
      play('PkMirrorActivity', 'duel', '对决', 3, true),
      play('Concert', 'concert', '演唱会', 4, true),
    ),
  ),
);

/**
 * Wraps each area in a box with the node's name and puts a tap of the same size inside. ['Head',
 * 218, 200, 140, 144] gives CC_buttonHead within CC_nodeHead. Two areas in one call would make two
 * boxes of the same name.
 */
const touch = (node: string, ...areas: [name: string, x: number, y: number, w: number, h: number][]) =>
  areas.map(([name, x, y, w, h]) => box(x, y, w, h, { name: node }, tap(box(x, y, w, h), button(name))));

/**
 * Her height on this screen; the scale is 690 / 837, about 0.82. The picture that can replace her
 * is 690 square as well and ends at 182 + 690 = 872, the line of her feet, but its numbers are
 * written out and don't follow this one.
 */
const HIGH = 690;
/** As high as code draws her. */
const DRAWN = 0.93 * 900;

/** Everything of hers counts from the middle of her feet, wherever the stage puts them. */
const her = spot(
  288,
  872,
  {},
  spot(
    288,
    872,
    { name: 'CC_nodeAvatarBase', a: 0 },
    frame('shadow', 178, 836, 220, 50, { name: 'CC_nodeAvatarShadow', a: 0.8 }),
    spot(
      288,
      872,
      { name: 'CC_nodeAvatarContent', a: 0 },
      spot(288, 872, { name: 'CC_nodeAvatar', scale: HIGH / DRAWN }),
    ),
    spot(
      288,
      872,
      { name: 'CC_nodeAvatarPictureBase', a: 0 },
      blank(178, 836, 220, 50, { name: 'CC_nodeAvatarPictureShadow' }),
      blank(-57, 182, 690, 690, { name: 'CC_nodeAvatarPicture' }),
    ),
  ),
);

/**
 * Her touch areas lie under the layout, so buttons come first. They don't overlap each other: the
 * head ends at 344 and the upper body starts at 350. Their numbers are fixed, so they need moving
 * if her size changes. The merge boards and the income stand outside CC_nodeHudUI and stay when
 * that layer is hidden.
 */
export default screen(
  layer({ name: 'CC_nodeMap' }),
  spot(288, 512, { name: 'CC_nodeLightSpine' }),
  spot(288, 512, { name: 'CC_nodeBalloonSpine' }),
  her,
  layer(
    { name: 'CC_nodeTouchAvatar' },
    touch('CC_nodeHead', ['Head', 218, 200, 140, 144]),
    layer(
      { name: 'CC_nodeHand' },
      tap(box(166, 400, 70, 150), button('HandLeft')),
      tap(box(346, 400, 70, 150), button('HandRight')),
    ),
    layer(
      { name: 'CC_nodeBody' },
      touch('CC_nodeBodyTop', ['BodyTop', 240, 350, 102, 104]),
      touch('CC_nodeBodyBtm', ['BodyBtm', 200, 560, 176, 240]),
    ),
  ),
  layer(
    { name: 'CC_nodeLayoutContent' },
    spot(288, 512, { name: 'CC_nodeOutputMergePopHolder' }),
    merged,
    layer(
      { name: 'CC_nodeHudUIRoot' },
      layer(
        { name: 'CC_nodeHudUI' },
        pin(0, 0, frame('scrim-top', 0, 0, 576, 130, { a: 0.5, grow: 'w' })),
        columns,
        strip,
        season,
        pin(0, 1, door('card-lottery', '翻牌', 48, 639, button('CardLottery'))),
        quest,
        below,
        pin(
          0,
          0,
          tap(frame('round-white', 12, 12, 56, 61), button('Setting'), icon('setting', 40, 39.5, 38)),
        ),
        pin(0.5, 0, spot(321, 38, { name: 'CC_nodeTitleBar' })),
        pin(1, 1, text('4399', 560, 900, 'note', { name: 'CC_nodeWater4399', al: 'r', hidden: true })),
        pin(
          0,
          1,
          tap(frame('chip-off', 12, 560, 100, 60), button('Devtest', true), text('测试', 62, 587, 'number')),
        ),
        layer({ name: 'CC_nodeSideBarMask', hidden: true }),
      ),
    ),
    income,
  ),
  layer(
    { name: 'CC_nodeSmallGameEff', hidden: true },
    dim(0.7, { name: 'CC_nodeBlackMask', on: [{ type: 'TouchBlocker' }] }),
    spot(288, 560, { name: 'CC_nodeAvatarSmallGame' }),
    spot(288, 560, { name: 'CC_nodeAvataChangeEffHolder' }),
    dim(0, { name: 'CC_nodeWhiteMask', color: '#FFFFFF' }),
  ),
  blocker({ name: 'CC_nodeMask' }),
);
