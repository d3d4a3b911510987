/*
 * Builds the settings dialog as a panel whose height follows its content. The rows are stacked by
 * a column layout that resizes the panel, and a second box, tied to the panel's four edges by a
 * Widget, carries the title and the close button. So hiding a row shrinks the panel and the title
 * and button move with it. Positions inside a row count from that row's own top, while x stays
 * that of the whole screen.
 */
import {
  box,
  button,
  close,
  frame,
  type Icon,
  type Items,
  pin,
  row,
  screen,
  spot,
  sticker,
  tap,
  text,
  title,
} from '../../kit';

/**
 * The panel runs from 38 to 538, so rows from 68 to 508 leave 30 free on both sides and have their
 * middle at 288.
 */
const X = 68;
const W = 440;
const GAP = 12;
const ROW = 72;

/** Stacks the rows and fits the panel's height. Hidden rows take no room. */
const column = { type: 'Layout', direction: 'column', spacingY: GAP, resizeContainer: true };

/** A setting. Touching anywhere in the row switches it on or off. */
const option = (role: Icon, string: string, y: number, name: string, on: string, off: string) =>
  tap(
    frame('row', X, y, W, ROW),
    { name },
    sticker(role, 112, y + 34, 46),
    text(string, 150, y + 34, 'body', { al: 'l' }),
    spot(446, y + 34, { name: on }, frame('toggle-on', 400, y + 10), text('开', 428, y + 32.5, 'badge')),
    spot(
      446,
      y + 34,
      { name: off, hidden: true },
      frame('toggle-off', 400, y + 10),
      text('关', 464, y + 32.5, 'badge'),
    ),
  );

/**
 * The y of 0 is a start that the column replaces. The height must be right, as the layout stacks
 * by it.
 */
const part = (name: string, h: number, ...items: Items[]) => box(X, 0, W, h, { name }, ...items);

/**
 * The order here is the order from top to bottom. Heights of nested groups include the gaps: sound
 * takes 2 × 72 + 12 = 156, and with another gap of 12 and the video row of 72 the outer group
 * comes to 240.
 */
const rows: Items[] = [
  box(
    X,
    0,
    W,
    3 * ROW + 2 * GAP,
    { name: 'CC_nodeLayoutSoundVideo', on: [column] },
    part(
      'CC_nodeLayoutSound',
      2 * ROW + GAP,
      option('music', '音乐', 0, 'CC_buttonBgm', 'CC_nodeBgmOn', 'CC_nodeBgmOff'),
      option('sound', '音效', ROW + GAP, 'CC_buttonSfx', 'CC_nodeSfxOn', 'CC_nodeSfxOff'),
    ),
    part(
      'CC_nodeLayoutVideo',
      ROW,
      option('recording', '录屏', 0, 'CC_buttonVideoRecord', 'CC_nodeVideoRecordOn', 'CC_nodeVideoRecordOff'),
    ),
  ),
  part(
    'CC_nodeLayoutCdk',
    84,
    button('main', 'm', '兑换码兑换', 288, 46, 270, { name: 'CC_buttonCdk', picture: 'gift-box' }),
  ),
  part(
    'CC_nodeAdvance',
    ROW,
    button('plain', 'm', '政策与权限', 288, 36, 270, { name: 'CC_buttonAdvance', label: 'CC_labelButton2' }),
  ),
  box(
    X,
    0,
    W,
    40,
    { name: 'CC_nodeLayoutKefu', on: [column] },
    text('', 288, 20, 'body', { name: 'CC_labelKefu', wrap: W }),
  ),
  row(
    X,
    0,
    W,
    84,
    { name: 'CC_nodeLayoutCtcc', gap: 20 },
    button('plain', 'm', '更多游戏', 178, 46, 200, { name: 'CC_buttonMoreGame' }),
    button('plain', 'm', '关于', 398, 46, 200, { name: 'CC_buttonAbout' }),
  ),
  part(
    'CC_nodeLayoutVersion',
    30,
    row(
      X,
      0,
      W,
      30,
      { gap: 10 },
      text('苏小汐档案', 288, 15, 'note'),
      text('1001', 288, 15, 'note', { name: 'CC_labelVersion' }),
    ),
  ),
];

export default screen(
  {
    ...frame('panel', 38, 200, 500, 620, {
      name: 'CC_nodeBg',
      on: [{ type: 'TouchBlocker' }, { ...column, paddingTop: 88, paddingBottom: 44 }],
    }),
    items: rows,
  },
  // follows the size of the panel, to keep the title on its upper edge and the close button in its corner
  box(
    38,
    200,
    500,
    620,
    { on: [{ type: 'Widget', target: 'node:CC_nodeBg', left: 0, right: 0, top: 0, bottom: 0 }] },
    pin(0.5, 0, title('提示', 172, 300)),
    pin(1, 0, close(538, 200)),
  ),
);
