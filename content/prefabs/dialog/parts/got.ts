import {
  additive,
  bg,
  blank,
  blocker,
  button,
  dangles,
  frame,
  type Item,
  type Items,
  icon,
  layer,
  screen,
  spot,
  text,
} from '../../../kit';
import { figure } from './figure';

const X = 288;

/** Offers extra gold for a video. It takes the place of the confirm button. */
const more = spot(
  X,
  884,
  { name: 'CC_nodeExternalGot', hidden: true },
  frame('panel-plain', 68, 792, 440, 184),
  text('额外获得', 250, 832, 'head', { al: 'r', size: 26 }),
  icon('gold', 280, 832, 40),
  text('0', 308, 832, 'number-l', { name: 'CC_labelButtonExternalGotAmount', al: 'l', size: 32, max: 150 }),
  button('plain', 'l', '放弃', 162, 908, 150, { name: 'CC_buttonAdClose', label: 'CC_labelBtnAdClose' }),
  spot(
    X,
    908,
    {},
    button('free', 'l', '额外奖励', X + 90, 908, 230, {
      name: 'CC_buttonExternalGotAd',
      label: 'CC_labelButtonExternalGotVideo',
      icon: 'CC_nodeExBtnAdFlag',
      picture: 'video',
    }),
  ),
  button('plain', 'l', '确定', 162, 908, 150, { name: 'CC_buttonCloseExternal' }),
);

export interface GotLook {
  /** The card: its middle and its size. */
  y: number;
  w: number;
  h: number;
  icon: number;
  iconY: number;
  name: number;
  desc: number;
  /** Lies above the picture and the amount. */
  onCard?: Items[];
  /** Takes the place of the picture when code switches it on. */
  inCard?: Items[];
  /** Anything outside the card: stars, further texts and buttons. */
  below?: Items[];
}

/** 咕咕 peeks out from behind the card and cheers. */
const happy = (x: number, y: number): Item => figure('gugu', 'cheer', x, y, { scale: 0.8, rot: 16 });

/** The screen for something won: a card in rays of light on a festive night, with name, description and a button. */
export const got = (look: GotLook): Item => {
  const { y, w, h } = look;
  return screen(
    layer(
      { name: 'CC_nodeContent' },
      bg('party', { name: 'CC_nodeNight', a: 0 }),
      spot(
        X,
        y,
        { name: 'CC_nodeRays', hidden: true },
        frame('rays', X - 420, y - 420, 840, 840, { a: 0.7 }),
        additive(frame('glow-gold', X - 250, y - 250, 500, 500, { a: 0.5 })),
      ),
      spot(X, 142, { name: 'CC_nodeGotTitle' }, happy(X + w / 2 + 8, y + 40)),
      spot(
        X,
        y,
        { name: 'CC_nodePartContent' },
        frame('slot-5', X - w / 2, y - h / 2, w, h, { name: 'CC_spriteSlot' }),
        spot(
          X,
          y,
          { name: 'CC_nodeIconContent' },
          blank(X - look.icon / 2, look.iconY - look.icon / 2, look.icon, look.icon, {
            name: 'CC_spriteIcon',
            on: dangles,
          }),
        ),
        look.inCard,
        text('', X, y + h / 2 - 40, 'number-l', { name: 'CC_labelAmount', max: w - 20 }),
        look.onCard,
      ),
      spot(
        X,
        look.name,
        { name: 'CC_nodeNameBase' },
        text('', X, look.name, 'title', { name: 'CC_labelName', size: 44, max: 480 }),
      ),
      spot(
        X,
        look.desc,
        { name: 'CC_nodeDescBase' },
        text('', X, look.desc, 'body', { name: 'CC_labelDesc', wrap: 460, fill: '#FFFFFF' }),
      ),
      look.below,
      button('main', 'l', '确定', X, 838, 260, { name: 'CC_buttonClose' }),
      more,
      spot(X, 838, { name: 'CC_nodeGuide' }),
    ),
    blocker({ name: 'CC_nodeMask' }),
  );
};
