/*
 * Shows a stage before it starts: its picture with the doll, theme, target and reward, and the
 * buttons to start or refuse.
 */
import {
  blank,
  button,
  close,
  frame,
  icon,
  layer,
  photo,
  pin,
  screen,
  spot,
  tap,
  text,
  title,
} from '../../kit';
import { STAGE_DOLL_SCALE } from './parts/doll';

/** The pictures of all stages: their size, and how far down a doll stands in them. */
const PLACE = { w: 768, h: 1152, soles: 930 };
const PHOTO = { x: 70, y: 170, w: 436, h: 402 };
/**
 * 436 / 768, about 0.57: the picture is as wide as the photo.
 */
const SHOWN = PHOTO.w / PLACE.w;
/**
 * 548: the soles stand 24 above the photo's lower edge.
 */
const GROUND = PHOTO.y + PHOTO.h - 24;

/**
 * The picture is shifted until its own ground meets GROUND: its top comes to 548 - 930 × 0.57,
 * about 20, and its bottom to 674. It is higher than the photo, which shows the part from 170 to
 * 572.
 */
const place = photo(
  PHOTO,
  blank(288 - (PLACE.w * SHOWN) / 2, GROUND - PLACE.soles * SHOWN, PLACE.w * SHOWN, PLACE.h * SHOWN, {
    name: 'CC_nodeCard',
  }),
  spot(288, GROUND, { name: 'CC_nodeAvatar', scale: STAGE_DOLL_SCALE * 0.5 }),
);

const facts = [
  frame('well', 58, 656, 460, 112),
  spot(146, 690, { name: 'CC_nodeSubject' }),
  text('目标', 120, 739, 'note', { size: 22 }),
  text('20', 172, 738, 'number', { name: 'CC_labelTarget', size: 28, fill: '#E0407E' }),
  text('奖励', 262, 712, 'note', { size: 22 }),
  spot(398, 712, { name: 'CC_nodeReward' }),
];

/** Hides all that is about energy, as starting a stage costs none so far. */
const ENERGY = { hidden: true };

const start = tap(
  frame('button-main-l', 138, 780, 300, 94),
  { name: 'CC_buttonStart' },
  text('开始闯关', 288, 821, 'button-l', { c: 'main', max: 240 }),
  spot(
    392,
    821,
    ENERGY,
    icon('energy', 356, 821, 34),
    text('-3', 392, 821, 'button-m', { name: 'CC_labelEnergy', c: 'main' }),
  ),
);

/**
 * ENERGY hides three things: the title bar, the cost on the start button and the free start. Shown
 * again, the free start (298 to 488) would overlap the refuse button (193 to 383), so that one
 * must move first.
 */
export default screen(
  // exactly over the energy on the screen below
  pin(0.5, 0, spot(486, 38, { name: 'CC_nodeTitleBar', ...ENERGY })),
  layer(
    { name: 'CC_nodeContent' },
    frame('panel', 38, 112, 500, 862, { name: 'CC_spriteBg', on: [{ type: 'TouchBlocker' }] }),
    place,
    layer({ name: 'CC_nodeTitle' }, title('', 84, 410)),
    text('', 288, 618, 'body', { name: 'CC_labelTheme', wrap: 460, size: 22 }),
    facts,
    start,
    button('plain', 'm', '拒绝通告', 288, 912, 190, { name: 'CC_buttonRefuse' }),
    tap(
      frame('button-free-m', 298, 876, 190, 72),
      { name: 'CC_buttonStartAd', ...ENERGY },
      icon('video', 360, 907, 34, { name: 'CC_nodeAdButtonFlag' }),
      text('免费', 414, 907, 'button-m', { name: 'CC_labelButtonVideo', c: 'free' }),
    ),
    close(538, 112),
  ),
);
