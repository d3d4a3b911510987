import type { PrefabComponent, PrefabNode } from '#engine/assets/types';

/** What every item takes besides its own arguments. */
export interface More {
  /** The full name of a node that code finds: "CC_labelTitle". */
  name?: string;
  /** How much of it shows, 0 to 1. */
  a?: number;
  /** Degrees, clockwise. */
  rot?: number;
  /** Mirrored, left to right. */
  flip?: boolean;
  scale?: number;
  /** Not there until code switches it on. */
  hidden?: boolean;
  /** Order among its neighbours; the later one lies above when left out. */
  z?: number;
  /** The sides that take up the room of a larger screen: width, height or both. */
  grow?: 'w' | 'h' | 'wh';
  /** Any colour laid over its own picture. */
  color?: string;
  /** The light of the place on the figures that stand here: from the ground and from above. */
  light?: [ground: string, above: string];
  /** Engine data for which the kit has no word. */
  raw?: Partial<PrefabNode>;
  /** Further components, as the engine's README lists them. */
  on?: PrefabComponent[];
}

/** A node to be. x and y say where its anchor is, in design pixels from the top left of the screen. */
export interface Item extends More {
  x: number;
  y: number;
  w?: number;
  h?: number;
  /** From the left and from the top, 0 to 1; the middle when left out. */
  anchor?: [number, number];
  /** As large as its parent, whose corners it follows. */
  fills?: boolean;
  items?: Items[];
}

export type Items = Item | Items[] | false | null | undefined;

export const flat = (items: Items[]): Item[] =>
  (items as any[]).flat(Number.POSITIVE_INFINITY).filter(Boolean) as Item[];

const round = (n: number, digits = 2): number => Number(n.toFixed(digits)) || 0;

interface Box {
  /** The anchor. */
  x: number;
  y: number;
  left: number;
  top: number;
  w: number;
  h: number;
}

const boxOf = ({ x, y, w = 0, h = 0, anchor: [ax, ay] = [0.5, 0.5] }: Item): Box => ({
  x,
  y,
  w,
  h,
  left: x - ax * w,
  top: y - ay * h,
});

/** The sides that keep their distance to the parent's. */
const widget = ({ fills, grow, name }: Item, box: Box, parent: Box): PrefabComponent[] => {
  if (!fills && !grow) return [];
  if (!parent.w || !parent.h) throw new Error(`${name ?? 'an item'} grows, but what it lies in has no size`);
  const w = fills || grow!.includes('w');
  const h = fills || grow!.includes('h');
  const sides: PrefabComponent = { type: 'Widget' };
  if (w) Object.assign(sides, { left: round(box.left - parent.left) });
  if (w) Object.assign(sides, { right: round(parent.left + parent.w - box.left - box.w) });
  if (h) Object.assign(sides, { top: round(box.top - parent.top) });
  if (h) Object.assign(sides, { bottom: round(parent.top + parent.h - box.top - box.h) });
  return [sides];
};

/** The engine's data: y upwards, places relative to the parent's anchor, nothing that is as by default. */
const convert = (item: Item, parent: Box): PrefabNode => {
  const [ax, ay] = item.anchor ?? [0.5, 0.5];
  const placed = item.fills
    ? { ...item, x: parent.left + ax * parent.w, y: parent.top + ay * parent.h, w: parent.w, h: parent.h }
    : item;
  const box = boxOf(placed);
  const { scale = 1, flip, a = 1, rot, z } = item;
  const node: PrefabNode = {
    name: item.name,
    x: round(box.x - parent.x) || undefined,
    y: round(parent.y - box.y) || undefined,
    width: round(box.w) || undefined,
    height: round(box.h) || undefined,
    anchorX: ax === 0.5 ? undefined : round(ax, 5),
    anchorY: ay === 0.5 ? undefined : round(1 - ay, 5),
    scaleX: flip || scale !== 1 ? (flip ? -scale : scale) : undefined,
    scaleY: scale === 1 ? undefined : scale,
    angle: rot ? -rot : undefined,
    opacity: a === 1 ? undefined : Math.round(a * 255),
    color: item.color,
    active: item.hidden ? false : undefined,
    zIndex: z || undefined,
  };
  Object.assign(node, item.raw);
  const [color, above] = item.light ?? [];
  const light: PrefabComponent[] = color ? [{ type: 'Light', color, above }] : [];
  const components = [...widget(item, box, parent), ...light, ...(item.on ?? [])];
  const children = flat(item.items ?? []).map((child) => convert(child, box));
  if (components.length) node.components = components;
  if (children.length) node.children = children;
  return node;
};

/** The data of a whole prefab. */
export const prefabOf = (root: Item): PrefabNode => convert({ ...root }, { ...boxOf(root), w: 0, h: 0 });
