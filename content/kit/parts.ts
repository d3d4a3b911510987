import {
  box,
  choice,
  frame,
  H,
  icon,
  picture,
  pin,
  spot,
  sticker,
  type TapMore,
  TOUCH,
  tap,
  text,
  W,
} from './basics';
import type { Item, Items, More } from './item';
import type { Frame, Icon, Kind } from './look';

// ---- buttons ----

export interface ButtonMore extends TapMore {
  /** The name of its text. */
  label?: string;
  /** The name of its icon. */
  icon?: string;
}

/** A button of the kit; x and y are its middle. With an icon before the text, both together stand in the middle. */
export const button = (
  kind: Kind,
  size: 'l' | 'm',
  string: string,
  x: number,
  y: number,
  w: number,
  more: ButtonMore,
  role?: Icon,
): Item => {
  const large = size === 'l';
  const h = large ? 94 : 72;
  const middle = y - (large ? 6 : 5);
  const s = large ? 42 : 32;
  const free = (w - 52 - s - [...string].length * (large ? 34 : 26)) / 2;
  return tap(
    frame(`button-${kind}-${size}`, x - w / 2, y - h / 2, w, h),
    more,
    text(string, x + (role ? s * 0.62 : 0), middle, `button-${size}`, {
      name: more.label,
      c: kind,
      max: w - 44 - (role ? s + 8 : 0),
    }),
    role && icon(role, x - w / 2 + 22 + s / 2 + Math.max(0, free), middle, s, { name: more.icon }),
  );
};

/** A round button with an icon; x and y are the middle of its disc. */
export const round = (role: Icon, x: number, y: number, more: TapMore, name: Frame = 'round'): Item =>
  tap(frame(name, x - 34, y - 34), more, icon(role, x, y - 0.5, 38));

/** Full screens: at the top left. */
export const back = (more: TapMore = { name: 'CC_buttonBack' }, x = 14, y = 18): Item =>
  pin(0, 0, tap(frame('back', x, y), more));

/** Dialogs: half over the upper right corner, which x and y give. */
export const close = (x: number, y: number, more: TapMore = { name: 'CC_buttonClose' }): Item =>
  tap(frame('close', x - 48, y - 12), more);

/** A door of the main screens: a sticker with its name below. x and y are the middle of the sticker. */
export const door = (
  role: Icon,
  name: string,
  x: number,
  y: number,
  more: TapMore,
  ...items: Items[]
): Item =>
  tap({ x, y, w: 80, h: 98 }, more, sticker(role, x, y - 13, 62), text(name, x, y + 31, 'label'), ...items);

// ---- switches ----

const tabText = (string: string, x: number, y: number, on: boolean): Item =>
  text(
    string,
    x,
    y,
    'head',
    on
      ? { fill: '#E0407E', max: 150 }
      : { size: 27, fill: '#FFFFFF', line: '#6C4CC4', lineWidth: 5, max: 150 },
  );

/** A tab on a panel whose upper edge is at y. Draw the tabs after the panel. */
export const tab = (string: string, x: number, y: number, w: number, name: string, chosen = false): Item =>
  choice(
    name,
    { x: x + w / 2, y: y - 27, w, h: 70 },
    [frame('tab-off', x, y - 52, w, 52), tabText(string, x + w / 2, y - 23, false)],
    [frame('tab-on', x, y - 62, w, 72), tabText(string, x + w / 2, y - 27, true)],
    chosen,
  );

/** A tab on a picture, a filter, a tag to choose. x and y are its top left. */
export const chip = (string: string, x: number, y: number, w: number, name: string, chosen = false): Item =>
  choice(
    name,
    { x: x + w / 2, y: y + 30, w, h: TOUCH },
    [
      frame('chip-off', x, y, w),
      text(string, x + w / 2, y + 27, 'button-m', { fill: '#5B2A56', line: null, max: w - 36 }),
    ],
    [frame('chip-on', x, y, w), text(string, x + w / 2, y + 27, 'button-m', { c: 'pay', max: w - 36 })],
    chosen,
  );

/** An on-off switch; x and y are its top left. */
export const toggle = (x: number, y: number, name: string, chosen = false): Item =>
  choice(
    name,
    { x: x + 46, y: y + 24, w: 92, h: TOUCH },
    [frame('toggle-off', x, y)],
    [frame('toggle-on', x, y)],
    chosen,
  );

// ---- amounts ----

export interface MoneyMore extends More {
  label?: string;
  icon?: string;
}

/** A pill with an amount; x and y are its top left. */
export const money = (
  role: Icon,
  string: string,
  x: number,
  y: number,
  w: number,
  { label, icon: name, ...more }: MoneyMore = {},
  ...items: Items[]
): Item =>
  box(
    x,
    y,
    w,
    48,
    more,
    frame('pill', x, y, w, 48),
    sticker(role, x + 20, y + 21, 42, { name }),
    text(string, x + (w + 36) / 2, y + 21.5, 'number', { name: label, max: w - 60 }),
    items,
  );

export interface BarMore extends More {
  name: string;
  /** `-gold` towards a reward, `-mint` towards a score. */
  fill?: 'bar-fill' | 'bar-fill-gold' | 'bar-fill-mint';
  h?: number;
  progress?: number;
}

/** Progress from 0 to 1; x and y are its top left. Items ride on the end of the filling, placed as when it is full. */
export const bar = (
  x: number,
  y: number,
  w: number,
  { fill = 'bar-fill', h = 30, progress = 0, ...more }: BarMore,
  ...riders: Items[]
): Item => {
  const name = `${more.name}.fill`;
  const inner: Item = {
    ...frame(fill, x + 5, y + 5, w - 10, h - 10, { name }),
    x: x + 5,
    anchor: [0, 0.5],
    items: riders.length ? [pin(1, 0.5, riders)] : [],
  };
  const component = { type: 'ProgressBar', barSprite: `node:${name}`, totalLength: w - 10, progress };
  return { ...frame('bar', x, y, w, h, { ...more, on: [component, ...(more.on ?? [])] }), items: [inner] };
};

/** Stars of a level, n of them lit. */
export const stars = (n: number, x: number, y: number, s = 20, of = 5): Item =>
  spot(
    x,
    y,
    {},
    Array.from({ length: of }, (_, i) =>
      icon(i < n ? 'star-on' : 'star-off', x + (i - (of - 1) / 2) * s * 0.92, y, s),
    ),
  );

/** Something waits: on the upper right corner. */
export const dot = (x: number, y: number, more?: More): Item => frame('dot', x - 15, y - 15, 30, 32, more);

/** How many wait. */
export const badge = (string: string, x: number, y: number, more?: More): Item =>
  spot(x, y, more, frame('badge', x - 18, y - 18, 36, 38), text(string, x, y - 0.5, 'badge'));

// ---- titles and people ----

export interface TitleMore extends More {
  frame?: Frame;
  /** The name of its text. */
  label?: string;
  x?: number;
}

/** The ribbon of a title, in the middle unless x says otherwise. */
export const title = (string: string, y: number, w = 360, more: TitleMore = {}): Item => {
  const { frame: name = 'ribbon', label = 'CC_labelTitle', x = W / 2, ...rest } = more;
  return box(
    x - w / 2,
    y,
    w,
    96,
    rest,
    frame(name, x - w / 2, y, w, 96),
    text(string, x, y + 38, 'title', { name: label, max: w - 130 }),
  );
};

/** A player's head in its ring; x and y are its middle. `name` is that of the picture inside. */
export const portrait = (head: string, x: number, y: number, s: number, name?: string): Item =>
  box(
    x - s / 2,
    y - s / 2,
    s,
    s,
    {},
    frame('round-white', x - s / 2, y - s / 2, s, s * 1.09),
    picture(`2d/head/${head}`, x - s * 0.43, y - s * 0.44, s * 0.86, s * 0.86, { name }),
  );

/** A picture in a white card: whatever is seen through its window, which x, y, w and h give. */
export const photo = (
  { x, y, w, h }: { x: number; y: number; w: number; h: number },
  ...items: Items[]
): Items => [frame('card', x - 12, y - 12, w + 24, h + 28), within(x, y, w, h, {}, ...items)];

// ---- input and lists ----

/** A field to type in; x and y are its top left. */
export const field = (
  x: number,
  y: number,
  w: number,
  name: string,
  placeholder: string,
  maxLength = 1024,
): Item => {
  const edit = {
    type: 'EditBox',
    placeholder,
    maxLength,
    fontSize: 24,
    fontColor: '#5B2A56',
    placeholderColor: '#B894B4',
  };
  return { ...frame('field', x, y, w, 64), items: [box(x + 18, y, w - 36, 64, { name, on: [edit] })] };
};

/**
 * A view on something larger that scrolls. Its items lie in `inner`, which code may name, resize and fill; lists of many
 * rows are made by code in a plain `box`.
 */
export const scroll = (
  x: number,
  y: number,
  w: number,
  h: number,
  more: More & { name: string; inner?: string; length?: number; across?: boolean },
  ...items: Items[]
): Item => {
  const { inner = `${more.name}.inner`, length = 0, across = false, ...rest } = more;
  const view = { type: 'ScrollView', content: `node:${inner}`, horizontal: across, vertical: !across };
  const content: Item = {
    x,
    y,
    w: across ? Math.max(w, length) : w,
    h: across ? h : Math.max(h, length),
    anchor: [0, 0],
    name: inner,
    items,
  };
  return { ...box(x, y, w, h, { ...rest, on: [{ type: 'Mask' }, view] }), items: [content] };
};

/** Items are seen through a box only. */
export const within = (x: number, y: number, w: number, h: number, more: More, ...items: Items[]): Item =>
  box(x, y, w, h, { ...more, on: [{ type: 'Mask' }, ...(more.on ?? [])] }, ...items);

// ---- whole prefabs ----

/** A full screen: as large as the canvas. */
export const screen = (...items: Items[]): Item => box(0, 0, W, H, { on: [{ type: 'Canvas' }] }, ...items);

export interface DialogLook {
  title: string;
  /** Where the panel begins and how high it is. */
  y: number;
  h: number;
  w?: number;
  /** Width of the title's ribbon, and what else the title takes. */
  ribbon?: number;
  titled?: TitleMore;
  /** false: its buttons are the only way out. */
  close?: boolean;
}

/** A panel with its ribbon and close button in the middle of the screen. Items lie where they are seen on the screen. */
export const dialog = (
  { title: string, y, h, w = 500, ribbon = 300, titled, close: closes = true }: DialogLook,
  ...items: Items[]
): Item => {
  const x = (W - w) / 2;
  return screen(
    frame('panel', x, y, w, h, { on: [{ type: 'TouchBlocker' }] }),
    title(string, y - 28, ribbon, titled),
    items,
    closes && close(x + w, y),
  );
};

/** A cell, a card, a piece that other screens hold: a box of its own, counted from its own top left. */
export const piece = (w: number, h: number, ...items: Items[]): Item => box(0, 0, w, h, {}, ...items);
