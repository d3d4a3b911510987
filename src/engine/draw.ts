import type { SpriteFrame } from './assets/types';
import type { Color, Matrix, Rect } from './math';

/**
 * What the scene graph and its components need from drawing. Changes are passed on immediately; nothing walks the tree
 * each frame. There is no drawer when headless, and everything else works the same.
 *
 * All values are the scene's own: design pixels, y upwards, degrees counter-clockwise.
 */
export interface Drawer {
  node(): DrawNode;
  sprite(on: DrawNode): DrawSprite;
  label(on: DrawNode): DrawLabel;
  mask(on: DrawNode): DrawMask;
  skeleton(on: DrawNode): DrawSkeleton;
  particles(on: DrawNode): DrawParticles;
  shapes(on: DrawNode): DrawShapes;
}

/** One for each scene node: a place in the tree, its transform and what it passes on to its children. */
export interface DrawNode {
  move(x: number, y: number): void;
  shape(scaleX: number, scaleY: number, angle: number, skewX: number, skewY: number): void;
  opacity(alpha: number): void;
  visible(on: boolean): void;
  /** `index` counts among the child nodes; the node's own content lies below them all. */
  insert(child: DrawNode, index: number): void;
  remove(): void;
  /**
   * A figure stands on the 3D stage: before each drawn frame its whole transform is taken from the function, relative
   * to the canvas. null makes it an ordinary node again.
   */
  figure(matrix: (() => Matrix) | null): void;
  /** Tints all that is drawn below the node, by how high it lies above its own origin. */
  light(light: DrawLight | null): void;
  free(): void;
}

export interface DrawLight {
  ground: Color;
  /** At `height` and higher. */
  above: Color;
  height: number;
}

interface DrawContent {
  /** The node's rectangle around its anchor; x and y are its lower left corner. */
  box(rect: Rect): void;
  tint(color: Color): void;
  visible(on: boolean): void;
  /** null: the normal look. */
  material(material: DrawMaterial | null): void;
  free(): void;
}

export interface DrawMaterial {
  name: string;
  values: Record<string, number | boolean | number[]>;
}

export type Side = 'top' | 'right' | 'bottom' | 'left';

export interface DrawSprite extends DrawContent {
  frame(frame: SpriteFrame | null): void;
  /** Nine-slice insets in design pixels, or null for a plain stretch. */
  slice(insets: [top: number, right: number, bottom: number, left: number] | null): void;
  /** Shows a share of the picture only. */
  fill(
    fill: {
      type: 'horizontal' | 'vertical' | 'radial';
      start: number;
      range: number;
      center: [number, number];
    } | null,
  ): void;
  /** The sides at which the picture goes on beyond the node, further than any glass reaches. */
  beyond(sides: readonly Side[]): void;
  blend(additive: boolean): void;
}

/** Text is laid out by the engine; drawing puts each run where it is told. */
export interface DrawLabel extends DrawContent {
  runs(runs: TextRun[], style: TextStyle): void;
}

export interface TextRun {
  text: string;
  /** Left end of the base line, relative to the node's anchor. */
  x: number;
  y: number;
  color?: Color;
}

export interface TextStyle {
  /** A font list of the content build. */
  font: string;
  weight: number;
  size: number;
  outline?: { color: Color; width: number };
  /** A copy of the text below it, as on stickers and buttons. */
  drop?: { x: number; y: number; color: Color };
}

/** Clips everything below the node except its own content. */
export interface DrawMask {
  rect(rect: Rect): void;
  ellipse(rect: Rect): void;
  free(): void;
}

export interface DrawSkeleton extends DrawContent {
  pieces(pieces: DrawPiece[]): void;
  /**
   * Six numbers for each piece: a, b, c, d, tx, ty of its centre relative to the node's origin. Six more follow for one that
   * bends: where its lower end belongs.
   */
  pose(matrices: Float32Array): void;
}

export interface DrawPiece {
  frame: SpriteFrame;
  width: number;
  height: number;
  /** White when left out. */
  color?: Color;
  /** Where it bends, seen from its centre: from `reach` above that point to as much below. */
  bend?: Bend;
}

export interface Bend {
  x: number;
  y: number;
  reach: number;
}

export interface DrawParticles extends DrawContent {
  look(frame: SpriteFrame | null, additive: boolean): void;
  /** Eight numbers for each particle: x, y, size, degrees, red, green, blue, alpha (the last four from 0 to 1). */
  points(count: number, values: Float32Array): void;
}

/** Lines and areas drawn by code. */
export interface DrawShapes extends DrawContent {
  clear(): void;
  line(points: number[], width: number, color: Color): void;
  polygon(points: number[], fill: Color): void;
}

export let drawer: Drawer | null = null;

export const setDrawer = (next: Drawer | null): void => {
  drawer = next;
};
