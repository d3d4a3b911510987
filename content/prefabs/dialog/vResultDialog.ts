/*
 * Lays out the end of a stage: a hall with spotlights, the doll on its disc, a score that grows
 * from rising parts, a badge for passed or failed, and the next steps. Nearly everything that
 * tells the outcome starts hidden or at a: 0, so code can bring it on in turn. Several pieces
 * share one place as alternatives, and code has to show a fitting set. The constants at the top
 * hold the centres that the groups have in common.
 */
import {
  additive,
  blank,
  blocker,
  box,
  button,
  close,
  dim,
  frame,
  type Item,
  icon,
  layer,
  picture,
  pin,
  row,
  screen,
  spot,
  sticker,
  text,
  title,
  within,
} from '../../kit';

/**
 * The middle of the 576 wide field.
 */
const X = 288;
/**
 * The doll's origin is at her feet, so a change of DOLL makes her grow upwards and leaves her
 * standing here.
 */
const SOLES = 802;
/** The screen itself draws her at 0.9. */
const DOLL = 0.78;
/**
 * The centre of the sum. The card around it runs from 18 to 168, so it shares this x, as do the
 * column of light and the rising parts.
 */
const BOOK = { x: 93, y: 266 };
const BADGE = { x: 480, y: 262 };
/** How far a part of the score rises into the sum. */
const RISE = 270;
const TRAY = { y: 900, part: 92 };
/**
 * The line on which the buttons for the next step are centred.
 */
const BUTTONS = 954;

/** Hangs from the top and swings around its lamp. */
const spotlight = (name: string, x: number, rot: number): Item => ({
  ...additive(picture('2d/result/spotlight', x, -60, 340, 1120, { name, rot, a: 0 })),
  x,
  y: -60,
  anchor: [0.5, 0],
});

/**
 * The dimming lies between the stage and the spotlights, so it darkens the picture and not the
 * beams. These hang 228 to either side of the middle and mirror each other.
 */
const hall = [
  // its lower edge is the screen's: she stands on its disc
  pin(0.5, 1, picture('2d/bg/stage', -96, -128, 768, 1152)),
  dim(0.42, { name: 'CC_nodeMask' }),
  pin(0.5, 0, spotlight('CC_nodeSpotlight1', 60, -14), spotlight('CC_nodeSpotlight2', 516, 14)),
];

/**
 * The rays' frame is centred on 430, the same point as its spot, so turning CC_nodeRays keeps them
 * in place. The shadow is outside CC_nodeLights and can fade in on its own.
 */
const doll = pin(
  0.5,
  1,
  box(
    0,
    0,
    576,
    1024,
    { name: 'CC_nodeLights', a: 0 },
    spot(X, 430, { name: 'CC_nodeRays' }, additive(frame('rays', X - 410, 20, 820, 820, { a: 0.32 }))),
    frame('glow', 38, 120, 500, 680, { a: 0.55 }),
  ),
  frame('shadow', 178, 764, 220, 50, { name: 'CC_nodeAvatarPictureShadow', a: 0 }),
  spot(X, SOLES, { name: 'CC_nodeAvatarContent', scale: DOLL }, spot(X, SOLES, { name: 'CC_nodeAvatar' })),
);

/**
 * All six parts wait at the same point, 266 + 270 + 30 = 566. After rising by RISE one is at 296,
 * at the lower edge of the sum.
 */
const part = (n: number): Item => {
  const number = text('0', BOOK.x - 6, BOOK.y + RISE + 30, 'number-l', {
    name: `CC_labelScoreAdd${n}`,
    al: 'l',
    size: 38,
    hidden: true,
  });
  // The plus is a child of the number, so it moves and hides with it, and code can set the number
  // without writing the sign. It ends at 85 and the digits start at 87, whatever their count.
  return { ...number, items: [text('+', BOOK.x - 8, BOOK.y + RISE + 30, 'number-l', { al: 'r', size: 38 })] };
};

/**
 * The column comes first and so lies behind the card. Its anchor is at its top, 326, just inside
 * the card's lower edge at 334, so a change of height makes it grow downwards from there.
 */
const score = box(
  0,
  0,
  576,
  1024,
  { name: 'CC_nodeResultInfo', a: 0 },
  {
    ...picture('2d/result/column', BOOK.x - 65, 326, 130, 300, { name: 'CC_nodeScoreBookLight' }),
    y: 326,
    anchor: [0.5, 0],
  },
  box(
    18,
    192,
    150,
    142,
    { name: 'CC_nodeScoreBook' },
    frame('card', 18, 192, 150, 142),
    text('得分', BOOK.x, 220, 'number'),
    text('目标 0', BOOK.x, 308, 'note', { name: 'CC_labelTarget', max: 126 }),
    spot(
      BOOK.x,
      BOOK.y,
      { name: 'CC_nodeScore' },
      spot(BOOK.x, BOOK.y, { name: 'CC_nodeScoreSparks' }),
      text('0', BOOK.x, BOOK.y, 'number-l', { name: 'CC_labelScore', size: 52, max: 138 }),
    ),
    sticker('tick', 160, 200, 48, { name: 'CC_nodeTargetReached', hidden: true }),
  ),
  box(0, 0, 576, 1024, { name: 'CC_nodeScoreAdds' }, [1, 2, 3, 4, 5, 6].map(part)),
);

/**
 * Both outcomes are built on the same centre. Showing one takes two steps: the outcome itself and
 * CC_nodeRate around it.
 */
const badge = spot(
  BADGE.x,
  BADGE.y,
  { name: 'CC_nodeRate', hidden: true },
  spot(
    BADGE.x,
    BADGE.y,
    { name: 'CC_nodeStageYes', hidden: true },
    frame('glow-gold', BADGE.x - 110, BADGE.y - 110, 220, 220),
    sticker('rosette', BADGE.x, BADGE.y, 158),
    text('通过', BADGE.x, BADGE.y, 'title', { size: 44, rot: -10 }),
  ),
  spot(
    BADGE.x,
    BADGE.y,
    { name: 'CC_nodeStageNo', hidden: true },
    picture('2d/result/almost', BADGE.x - 80, BADGE.y - 80, 160, 164),
    text('加油', BADGE.x, BADGE.y, 'title', { size: 44, rot: -10, line: '#6C4CC4' }),
  ),
);

/**
 * The wells are 102 apart, with centres from 84 to 492, which leaves 24 free at either end. The
 * five sprites all start in the middle well, so code has to spread them to the others.
 */
const tray = box(
  14,
  TRAY.y - 66,
  548,
  136,
  { name: 'CC_nodeFlyPartBase', a: 0 },
  frame('panel-plain', 14, TRAY.y - 66, 548, 136),
  [-2, -1, 0, 1, 2].map((n) =>
    frame('well', X + n * (TRAY.part + 10) - TRAY.part / 2, TRAY.y - TRAY.part / 2, TRAY.part, TRAY.part),
  ),
  spot(
    X,
    TRAY.y,
    { name: 'CC_nodeFlyPartContent' },
    [1, 2, 3, 4, 5].map((n) =>
      blank(X - TRAY.part / 2, TRAY.y - TRAY.part / 2, TRAY.part, TRAY.part, {
        name: `CC_spriteFlyPart${n}`,
      }),
    ),
  ),
);

/**
 * The share button is inside this box although it stands below it, at BUTTONS. Both are hidden on
 * their own, so both must be shown before it can be seen.
 */
const share = box(
  58,
  812,
  460,
  84,
  { name: 'CC_nodeShare', hidden: true },
  frame('panel-plain', 58, 812, 460, 84, { grow: 'w' }),
  within(
    78,
    816,
    420,
    76,
    { grow: 'w' },
    row(
      78,
      816,
      420,
      76,
      { gap: 10 },
      text('真好看！', 0, 853, 'head', { size: 26 }),
      box(
        0,
        823,
        300,
        60,
        { name: 'CC_nodeRewardDesc', hidden: true },
        text('炫耀奖', 8, 853, 'note', { al: 'l', size: 22 }),
        spot(100, 853, { name: 'CC_nodeRewardRmbDesc' }, icon('gem', 100, 852, 38)),
        text('0', 124, 853, 'number', { name: 'CC_labelShareRewardRmb', al: 'l', size: 27 }),
        spot(174, 853, { name: 'CC_nodeRewardGoldDesc' }, icon('gold', 174, 852, 38)),
        text('0', 198, 853, 'number', { name: 'CC_labelShareRewardGold', al: 'l', size: 27, max: 100 }),
      ),
    ),
  ),
  button('plain', 'l', '炫耀', 156, BUTTONS, 190, { name: 'CC_buttonShare', hidden: true }),
);

/** After a failure: what would help, and another try. */
const again = [
  box(
    44,
    806,
    488,
    94,
    { name: 'CC_nodeHint', hidden: true },
    frame('panel-plain', 44, 806, 488, 94),
    sticker('lucky-clover', 84, 850, 50, { rot: -10 }),
    text('', 314, 852, 'body', { name: 'CC_labelHint', wrap: 384, size: 22, lh: 1.4 }),
  ),
  button('main', 'l', '再试一次', 408, BUTTONS, 230, { name: 'CC_buttonRetry', hidden: true }),
];

/**
 * Kept apart so that its own items can be reached and reused below.
 */
const confirmButton = button('main', 'l', '继续', X, BUTTONS, 230, {
  name: 'CC_buttonConfirm',
  hidden: true,
});
/**
 * Setting items replaces those from the spread, so the button's face and label are put back first.
 * The plain face comes after them at the same size and covers them when shown. In their written
 * places this button (173 to 403) and the retry button (293 to 523) overlap, so one must move
 * before both appear.
 */
const confirm: Item = {
  ...confirmButton,
  items: [
    confirmButton.items,
    // where another try is the next step, this is the other way
    box(
      X - 115,
      BUTTONS - 47,
      230,
      94,
      { name: 'CC_nodeConfirmPlain', hidden: true },
      frame('button-plain-l', X - 115, BUTTONS - 47, 230, 94),
      text('继续', X, BUTTONS - 6, 'button-l', { c: 'plain' }),
    ),
  ],
};

/**
 * The notice that data is being prepared is beside the content, not in it, so the two can be
 * switched separately. Title and description end at 346 at most, short of the button that starts
 * at 364.
 */
const ad = box(
  38,
  640,
  500,
  150,
  { name: 'CC_nodeNativeAd', hidden: true },
  frame('panel-plain', 38, 640, 500, 150),
  text('广告', 84, 664, 'note', { name: 'CC_labelTargetTitleNative' }),
  box(
    38,
    640,
    500,
    150,
    { name: 'CC_nodeNativeAdContent' },
    blank(58, 682, 84, 84, { name: 'CC_spriteIconNative' }),
    text('', 156, 700, 'strong', { name: 'CC_labelTitleNative', al: 'l', max: 190 }),
    text('', 156, 740, 'note', { name: 'CC_labelDescNative', al: 'l', max: 190 }),
  ),
  text('广告数据准备中', 220, 720, 'note', { name: 'CC_nodeNativeReadying' }),
  button('plain', 'm', '查看详情', 444, 722, 160, { name: 'CC_buttonGoNative' }),
  close(538, 640, { name: 'CC_buttonCloseNative' }),
);

/**
 * The order is from back to front: the tray is behind the doll, while score, buttons and ad are
 * before her. Back and the refusal of the video share the place 404, 954, so only one of them
 * should be shown at a time. The buttons hold to the lower edge, score and badge to a line at 0.7
 * of the height.
 */
export default screen(
  hall,
  blocker({ name: 'CC_nodeEvent' }),
  pin(0, 0, frame('scrim-top', 0, 0, 576, 160, { grow: 'w' })),
  pin(0, 1, frame('scrim-bottom', 0, 824, 576, 200, { grow: 'w' })),
  // parts fly from it in front of everything here
  pin(0.5, 1, tray),
  doll,
  pin(
    0.5,
    0,
    spot(X, -30, {
      name: 'CC_nodePaperRain',
      hidden: true,
      on: [{ type: 'ParticleSystem', file: 'particle:particle/paper-rain' }],
    }),
  ),
  layer(
    { name: 'CC_nodeUIRoot' },
    layer(
      { name: 'CC_nodeCenterTop' },
      pin(
        0.5,
        0,
        title('', 16, 430),
        spot(
          X,
          131,
          { name: 'CC_nodeSubject' },
          box(
            X - 90,
            105,
            180,
            52,
            { name: 'CC_nodeSubjectArea' },
            spot(X, 131, { name: 'CC_nodeSubjectContent' }),
          ),
        ),
      ),
    ),
    pin(0.5, 0.7, score, badge),
    pin(1, 0.7, spot(528, 470, { name: 'CC_nodeJumpGame' })),
    layer(
      { name: 'CC_nodeLayoutContent' },
      pin(
        0.5,
        1,
        share,
        again,
        button('main', 'l', '继续', 404, BUTTONS, 240, { name: 'CC_buttonBack', hidden: true }),
        button('plain', 'l', '不了，谢谢', 404, BUTTONS, 240, {
          name: 'CC_buttonVideoShareClose',
          hidden: true,
        }),
        box(X - 115, BUTTONS - 47, 230, 94, { name: 'CC_nodeConfirm', hidden: true }, confirm),
      ),
    ),
    pin(0.5, 1, ad),
  ),
);
