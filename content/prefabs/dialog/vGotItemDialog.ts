/*
 * The won-item screen set up for items that can be new, already owned, exchanged or for sale. Each
 * of these states has its own node that starts hidden, and code switches on the ones that apply.
 * `got` places the pieces: `worth` inside the card, the flags above its picture, and the rest
 * below. All of them use screen coordinates, so they have to be moved along when the card moves.
 */
import { blank, box, button, frame, icon, spot, tap, text } from '../../kit';
import { got } from './parts/got';

/**
 * Has to match the middle that `got` uses for the card.
 */
const X = 288;
/**
 * Middle of the card and of its picture; the flags and the exchanged coin are placed from it.
 */
const Y = 344;

/** When she owns the item already, this shows what it was exchanged for. */
const worth = spot(
  X,
  Y,
  { name: 'CC_nodeExchangedCoin', hidden: true },
  text('兑换获得', X, Y - 84, 'head', { size: 26 }),
  blank(X - 54, Y - 62, 108, 108, { name: 'CC_spriteExchangedCoinIcon' }),
  text('', X, Y + 66, 'head', { name: 'CC_labelExchangedCoinName', al: 'r', size: 28 }),
  text('', X, Y + 66, 'head', { name: 'CC_labelExchangedCoinAmount', al: 'l', size: 28, fill: '#E0407E' }),
);

/**
 * Both marks sit at the card's upper corners. The card spans 163 to 413, and the tag starts at
 * 152, so it sticks out by 11 on the left.
 */
const flags = [
  spot(
    X - 100,
    Y - 118,
    { name: 'CC_nodeNewFlag', hidden: true },
    frame('tag-new', X - 136, Y - 142, 96, 48),
    text('新', X - 94, Y - 121, 'button-m', { fill: '#FFFFFF', line: '#B2203F', size: 25 }),
  ),
  icon('tick', X + 104, Y - 108, 52, { name: 'CC_spriteOwnFlag', hidden: true }),
];

/**
 * The strip starts at 464, while the card ends at 344 + 131 = 475, so it covers the card's lowest
 * 11. Title, icon and amount are all centred on the same point here, so code has to spread them
 * out once the texts are set.
 */
const exchange = box(
  X - 170,
  464,
  340,
  46,
  { name: 'CC_nodeExchange', hidden: true },
  frame('countdown', X - 170, 464, 340, 46),
  text('已拥有！兑换为：', X, 486, 'number', { name: 'CC_labelExchangeTitle', fill: '#FFFFFF' }),
  blank(X - 16, 470, 32, 32, { name: 'CC_spriteExchangeIcon' }),
  text('', X, 486, 'number', { name: 'CC_labelExchangeAmount', fill: '#FFE68A' }),
);

/** Buys the item. It leaves room for the close button on the left. */
const buy = (name: string, unit: string, label: string) =>
  tap(
    frame('button-main-l', 308, 791, 224, 94),
    { name },
    text('购买', 366, 832, 'button-l', { c: 'main' }),
    blank(412, 815, 34, 34, { name: unit }),
    text('', 450, 832, 'button-m', { name: label, al: 'l', c: 'main', max: 66 }),
  );

/**
 * Two alternatives in the same place: a purchase alone, or a purchase with a video button below
 * it. Both put the buy button at 308 to 532, so one of them at most should be visible. The node
 * names differ between the two, so code has to fill in the price of the one it shows.
 */
const purchase = [
  spot(
    X,
    838,
    { name: 'CC_nodeBuy', hidden: true },
    spot(X, 838, { name: 'CC_nodePriceBuy' }, buy('CC_buttonBuy', 'CC_spritePriceUnit', 'CC_labelBuyPrice')),
  ),
  spot(
    X,
    838,
    { name: 'CC_nodeBuyVideo', hidden: true },
    buy('CC_buttonVideoNormal', 'CC_spritePriceUnitVideoNormal', 'CC_labelVideoNormalPrice'),
    button('free', 'l', '免费', X, 940, 260, {
      name: 'CC_buttonVideoAd',
      label: 'CC_labelButtonVideo',
      icon: 'CC_nodeAdBtnFlag',
      picture: 'video',
    }),
  ),
];

/**
 * The description is at 730, further down than the name at 542, because level, subject and the
 * strip for exchanges lie between them. The close button spans 73 to 263 and fits beside the buy
 * button, but it overlaps the confirm button of `got`, which spans 158 to 418.
 */
export default got({
  y: Y,
  w: 250,
  h: 262,
  icon: 212,
  iconY: Y,
  name: 542,
  desc: 730,
  inCard: [worth],
  onCard: [flags],
  below: [
    spot(X, 590, { name: 'CC_nodeLevelBase' }, spot(X, 590, { name: 'CC_nodeLevel' })),
    spot(X, 640, { name: 'CC_nodeSubjectBase' }, spot(X, 640, { name: 'CC_nodeSubject', scale: 2 })),
    spot(
      X,
      765,
      { name: 'CC_nodeGetDescBase' },
      text('', X, 765, 'note', { name: 'CC_labelGetDesc', fill: '#FFE2A8', max: 480 }),
    ),
    exchange,
    purchase,
    button('plain', 'l', '关闭', 168, 838, 190, { name: 'CC_buttonClose2', hidden: true }),
    button('main', 'l', '收集', 398, 838, 220, { name: 'CC_buttonJumpDialog', hidden: true }),
  ],
});
