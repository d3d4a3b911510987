import type { Side } from '#engine/draw';
import { flat, type Item, type Items, type More } from './item';
import {
  colors,
  type Frame,
  frameInfo,
  type Icon,
  type Kind,
  pressedFrame,
  type Style,
  textStyle,
} from './look';

export const W = 576;
export const H = 1024;

const sprite = (path: string, more?: object) => ({ type: 'Sprite', spriteFrame: `frame:${path}`, ...more });
const withOn = (more: More | undefined, ...on: More['on'] & {}): More => ({
  ...more,
  on: [...on, ...(more?.on ?? [])],
});

// ---- pictures ----

const EVERYWHERE = { beyond: ['top', 'right', 'bottom', 'left'] satisfies Side[] };

/** What covers the whole screen goes on to the edge of the glass. */
const background = (w: number, h: number) => (w >= W && h >= H ? EVERYWHERE : {});

/** Any picture by its path, in a box from its top left. */
export const picture = (
  path: `2d/${string}`,
  x: number,
  y: number,
  w: number,
  h: number,
  more?: More,
): Item => ({
  ...withOn(more, sprite(path, background(w, h))),
  x: x + w / 2,
  y: y + h / 2,
  w,
  h,
});

/** A place for a picture that code puts there. */
export const blank = (x: number, y: number, w: number, h: number, more?: More): Item =>
  box(x, y, w, h, withOn(more, { type: 'Sprite', ...background(w, h) }));

/** Frames made for an edge of the screen. */
const AT_EDGE: { [name in Frame]?: Side[] } = {
  'scrim-top': ['top', 'left', 'right'],
  'scrim-bottom': ['bottom', 'left', 'right'],
  dock: ['bottom', 'left', 'right'],
};

/** A frame of the kit, stretched by its slices. */
export const frame = (name: Frame, x: number, y: number, w?: number, h?: number, more?: More): Item => {
  const { size } = frameInfo(name);
  const item = picture(`2d/ui/${name}`, x, y, w ?? size[0]!, h ?? size[1]!, more);
  const sides = AT_EDGE[name];
  return sides ? beyond(item, ...sides) : item;
};

const square = (path: `2d/${string}`, x: number, y: number, s: number, more?: More): Item =>
  picture(path, x - s / 2, y - s / 2, s, s, more);

/** Its pictures brighten what lies below. */
export const additive = (item: Item): Item => ({
  ...item,
  on: item.on!.map((part) => ({ ...part, additive: true })),
});

/** What ends at these sides of the screen goes on to the edge of the glass: curtains, bars. */
export const beyond = (item: Item, ...sides: Side[]): Item => ({
  ...item,
  on: item.on!.map((part) => (part.type === 'Sprite' ? { ...part, beyond: sides } : part)),
});

/** A plain icon: inside round buttons, pills and beside text. x and y are its middle. */
export const icon = (role: Icon, x: number, y: number, s: number, more?: More): Item =>
  square(`2d/icon/${role}`, x, y, s, more);

/** An icon with a white edge and a shadow: on pictures and cards. */
export const sticker = (role: Icon, x: number, y: number, s: number, more?: More): Item =>
  square(`2d/sticker/${role}`, x, y, s, more);

/** A piece of clothing as an item: part('dress/nightsky', …). */
export const part = (name: `${string}/${string}`, x: number, y: number, s: number, more?: More): Item =>
  square(`2d/part/${name}`, x, y, s, more);

/** A full-screen background; it stays in the middle. */
export const bg = (name: string, more?: More): Item => picture(`2d/bg/${name}`, -96, -64, 768, 1152, more);

/** One colour over the whole of what it lies in; the screen's shade when none is given. */
export const dim = (a: number, more?: More, ...items: Items[]): Item => ({
  ...withOn(more, sprite('2d/default/white_dot', EVERYWHERE)),
  color: more?.color ?? colors.shade,
  a,
  x: 0,
  y: 0,
  fills: true,
  items,
});

// ---- texts ----

export interface TextMore extends More {
  /** The edge that x means; the middle when left out. */
  al?: 'l' | 'r';
  /** One line shrinks when it would be wider. */
  max?: number;
  /** Breaks lines of this width; y is the middle of the whole text. */
  wrap?: number;
  /** Line height as a share of the size. */
  lh?: number;
  /** The kind of button it stands on. */
  c?: Kind;
  size?: number;
  fill?: string;
  /** Outline colour; null for none. */
  line?: string | null;
  lineWidth?: number;
}

/** A text in a style of tokens.json; x and y are its middle. A list holds pieces with colours of their own. */
export const text = (
  string: string | [piece: string, color?: string][],
  x: number,
  y: number,
  style: Style = 'body',
  more: TextMore = {},
): Item => {
  const { al, max, wrap, lh, c, size, fill, line, lineWidth, on = [], ...rest } = more;
  const s = textStyle(style, c);
  const fontSize = size ?? s.size;
  const outline = line === null ? undefined : (line ?? s.line);
  const drop = line === null ? undefined : s.drop;
  const height = (lh ?? 1.45) * fontSize;
  const label = {
    type: 'Label',
    font: s.font,
    weight: s.weight,
    fontSize,
    ...(lh && { lineHeight: Math.round(height * 100) / 100 }),
    horizontalAlign: al === 'l' ? 'left' : al === 'r' ? 'right' : 'center',
    verticalAlign: 'center',
    ...(wrap && { overflow: 'resizeHeight' }),
    ...(max && { overflow: 'shrink', wrap: false }),
    ...(drop && { drop: { x: drop[0], y: -drop[1], color: drop[2] } }),
    ...(typeof string === 'string'
      ? { string }
      : { spans: string.map(([text, color]) => ({ text, color })) }),
  };
  return {
    ...rest,
    color: fill ?? s.fill,
    x,
    y,
    w: wrap ?? max ?? 0,
    h: wrap || max ? height : 0,
    anchor: [al === 'l' ? 0 : al === 'r' ? 1 : 0.5, 0.5],
    on: [
      label,
      ...(outline ? [{ type: 'LabelOutline', color: outline, width: lineWidth ?? s.lineWidth ?? 0 }] : []),
      ...on,
    ],
  };
};

// ---- places ----

/** An empty place in a box from its top left, for what code puts there and for what moves together. */
export const box = (x: number, y: number, w: number, h: number, more?: More, ...items: Items[]): Item => ({
  ...more,
  x: x + w / 2,
  y: y + h / 2,
  w,
  h,
  items,
});

/** A point that code hangs something on, or that things move, turn and grow around. */
export const spot = (x: number, y: number, more?: More, ...items: Items[]): Item => ({
  ...more,
  x,
  y,
  items,
});

/** Covers the whole of what it lies in, and moves or fades as one. */
export const layer = (more: More, ...items: Items[]): Item => ({ ...more, x: 0, y: 0, fills: true, items });

/**
 * Sticks items to an edge of what they lie in when that is larger than designed: 0 left or top, .5 middle (the rule),
 * 1 right or bottom, and anything between.
 */
export const pin = (x: number, y: number, ...items: Items[]): Item => ({
  x: 0,
  y: 0,
  fills: true,
  anchor: [x, y],
  items,
});

/** Takes every touch that nothing above it takes. */
export const blocker = (more?: More): Item => layer(withOn(more, { type: 'TouchBlocker' }));

/** Items side by side in a box, hidden ones taking no room: for texts and icons whose width changes. */
export const row = (
  x: number,
  y: number,
  w: number,
  h: number,
  { gap = 0, align = 'center', ...more }: More & { gap?: number; align?: 'start' | 'center' | 'end' },
  ...items: Items[]
): Item => box(x, y, w, h, withOn(more, { type: 'Layout', spacingX: gap, align }), ...items);

// ---- touch ----

export const TOUCH = 64;

export interface TapMore {
  name: string;
  /** Clicks again and again while it is held down. */
  hold?: boolean;
  hidden?: boolean;
}

/**
 * Makes an item a button, with whatever else lies on it. The frames that have a pressed look show it; smaller items get
 * a touch area of 64.
 */
export const tap = (item: Item, { name, hold, hidden }: TapMore, ...items: Items[]): Item => {
  const picture = item.on?.find((c) => c.type === 'Sprite')?.spriteFrame as string | undefined;
  const pressed = picture && pressedFrame(picture.replace('frame:2d/ui/', ''));
  const button = { type: hold ? 'TouchHoldButton' : 'ScleableButton', ...(pressed && { pressed }) };
  const w = Math.max(TOUCH, item.w ?? 0);
  const h = Math.max(TOUCH, item.h ?? 0);
  const roomy = w === item.w && h === item.h && !item.a && !item.rot && !item.flip;
  if (!roomy) return { x: item.x, y: item.y, w, h, name, hidden, on: [button], items: [item, ...items] };
  return {
    ...item,
    name,
    hidden,
    on: [...(item.on ?? []), button],
    items: [...flat([item.items]), ...items],
  };
};

/** A button with two looks: a tab, a choice, a switch. What lies in `off` shows until it is chosen, then `on` does. */
export const choice = (name: string, place: Item, off: Items[], on: Items[], chosen = false): Item => {
  const look = (half: string, shown: boolean, items: Items[]): Item => ({
    x: place.x,
    y: place.y,
    w: place.w,
    h: place.h,
    name: `${name}.${half}`,
    a: shown ? 1 : 0,
    items,
  });
  const toggle = { type: 'ToggleButton', nodeNormal: `node:${name}.off`, nodePressed: `node:${name}.on` };
  return {
    ...place,
    name,
    on: [...(place.on ?? []), { ...toggle, defaultIsPressed: chosen }],
    items: [look('off', !chosen, off), look('on', chosen, on)],
  };
};
