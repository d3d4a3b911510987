/*
 * Builds the screen on which a doll wears one suit, with its parts on the left, category chips at
 * the top and the reward at the bottom. The fixed pieces are built once when the module loads, and
 * `album` puts them together, so each call shares the same objects and must not change them. The
 * flag `exchange` adds a currency display at the top right; without it, `false` stands in the list
 * of items in its place. Several layers start with an alpha of 0 and stay unseen until code raises
 * it.
 */
import {
  back,
  bar,
  box,
  button,
  chip,
  frame,
  type Item,
  icon,
  layer,
  money,
  picture,
  pin,
  round,
  screen,
  spot,
  tap,
  text,
  title,
} from '../../../kit';
import { DRAWN_HEIGHT } from './doll';

/** Where she stands before the mirror, and how high she is. */
const DOLL = { x: 366, y: 836, high: 630 };

/**
 * The order counts: the index gives both the place and the node name. The fourth chip starts at 14
 * + 3 * 139 = 431 and ends at 562, so a fifth wouldn't fit in the width of 576.
 */
const CATEGORIES = ['舞台', '甜美', '古风', '校园'];

/**
 * Panel and inner list both grow in height, which keeps the margins of 16 above and 22 below the
 * list on taller screens.
 */
const parts = pin(
  0,
  0,
  box(
    10,
    184,
    128,
    660,
    { name: 'CC_nodeParts', grow: 'h', on: [{ type: 'TouchBlocker' }] },
    frame('panel-plain', 10, 184, 128, 660, { grow: 'h' }),
    box(24, 200, 100, 622, { name: 'CC_nodePartList', grow: 'h' }),
  ),
);

/**
 * The scale turns the height at which code draws the doll into the one wanted here: 630 / (0.93 *
 * 900) is about 0.753. Her feet are at 836, so her head reaches up to about 206. Change
 * `DOLL.high` rather than the scale.
 */
const her = pin(
  0,
  1,
  spot(
    DOLL.x,
    DOLL.y,
    { name: 'CC_nodeAvatarContent' },
    frame('glow', DOLL.x - 230, 200, 460, 660, { a: 0.6 }),
    frame('shadow', DOLL.x - 110, DOLL.y - 30, 220, 50, { name: 'CC_nodeAvatarShadow', a: 0 }),
    spot(DOLL.x, DOLL.y, { name: 'CC_nodeAvatar', scale: DOLL.high / DRAWN_HEIGHT }),
  ),
);

/**
 * `x` is the middle of the button. One icon serves both directions, mirrored when `back` is true.
 * Inside this function `back` is that flag and hides the kit's function of the same name.
 */
const arrow = (name: string, x: number, back: boolean): Item =>
  tap(frame('round', x - 34, 526, 68, 74), { name }, icon('go', x, 562, 38, { flip: back }));

/**
 * The icon and its count are centred on 78, the middle of the well. The heading may reach from 144
 * to 294, and the progress text ends at 356 and grows to the left, so a long progress text comes
 * close to the heading.
 */
const reward = pin(
  0.5,
  1,
  box(
    14,
    872,
    548,
    136,
    { name: 'CC_nodeReward', on: [{ type: 'TouchBlocker' }] },
    frame('panel-plain', 14, 872, 548, 136),
    frame('well', 32, 888, 92, 100),
    icon('gem', 78, 926, 58, { name: 'CC_spriteRewardIcon' }),
    text('', 78, 970, 'number', { name: 'CC_labelRewardCount', size: 26, max: 84 }),
    text('集齐送钻石', 144, 914, 'number', { al: 'l', max: 150 }),
    text('', 356, 914, 'number', { name: 'CC_labelProcessReward', al: 'r', fill: '#E0407E' }),
    bar(142, 938, 216, { name: 'CC_progressBarReward', fill: 'bar-fill-gold' }),
    button('main', 'l', '领取', 460, 942, 172, { name: 'CC_buttonRewardPower' }),
  ),
);

/** One suit: worn by the doll, with the list of its parts and the reward for collecting them all. */
export const album = (exchange: boolean): Item =>
  screen(
    // pinned to the left like the doll: the mirror in this picture must stay behind her
    pin(0, 0.5, picture('2d/bg/wardrobe', 0, -64, 768, 1152, { on: [{ type: 'TouchBlocker' }] })),
    pin(0, 0, frame('scrim-top', 0, 0, 576, 180, { a: 0.4, grow: 'w' })),
    layer(
      { name: 'CC_nodeLayoutContent' },
      layer(
        { name: 'CC_nodeUIRoot', a: 0 },
        her,
        layer(
          { name: 'CC_nodePreNext', a: 0 },
          pin(0, 0.5, arrow('CC_buttonPrevious', 180, true), arrow('CC_buttonNext', 534, false)),
        ),
        layer(
          { name: 'CC_nodeTab' },
          pin(
            0.5,
            0,
            CATEGORIES.map((name, i) =>
              chip(name, 14 + i * 139, 112, 131, `CC_toggleButtonSubject${i + 1}`, i === 0),
            ),
          ),
        ),
        reward,
        exchange &&
          pin(
            1,
            0,
            layer(
              { name: 'CC_nodeExchangeActivity' },
              money('exchange-code', '0', 424, 190, 140, { label: 'CC_labelCurrencyActivity' }),
            ),
          ),
      ),
      parts,
      pin(
        0.5,
        0,
        box(98, 10, 380, 96, { name: 'CC_nodeTitleBar' }, title('', 10, 380, { label: 'CC_labelSuitName' })),
      ),
      back({ name: 'CC_buttonClose' }),
      pin(1, 0, round('share', 528, 52, { name: 'CC_buttonShare', hidden: true })),
    ),
  );
