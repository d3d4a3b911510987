import type { SpriteFrame } from '../assets/types';
import type { Color } from '../math';

/**
 * What the 3D stage needs from drawing. The stage computes all positions and movements itself, even headless; drawing
 * only follows. Lengths are in scene units, y upwards, z towards the viewer; matrices hold 16 numbers, column by column.
 */
export interface StageDrawer {
  /** May be called at any time; the model appears once the drawing library has loaded. */
  model(shape: ModelShape): DrawModel;
  /** Loads the drawing library ahead of the first model. Settles when it is there. */
  prepare(): Promise<void>;
  /** null: nothing of the stage is drawn. */
  camera(view: StageCamera | null): void;
  light(light: StageLight): void;
}

export interface StageCamera {
  /** Camera to world; it looks along its own -z. */
  matrix: ArrayLike<number>;
  /** Vertical, in degrees. */
  fov: number;
  near: number;
  far: number;
}

export interface StageLight {
  /** Light from all sides: this colour from above, `ground` from below. */
  sky: Color;
  ground: Color;
  /** 1 is ordinary. */
  ambient: number;
  /** One lamp far away; the direction leads from the stage to it. */
  sun: Color;
  strength: number;
  direction: [x: number, y: number, z: number];
}

export interface DrawModel {
  /** Model to world. */
  place(matrix: ArrayLike<number>): void;
  /** Bone to model, 16 numbers for each bone in the order of the shape. Models that never move need no call. */
  pose(matrices: Float32Array): void;
  visible(on: boolean): void;
  /** 0 to 1, cascaded. */
  opacity(alpha: number): void;
  tint(color: Color): void;
  free(): void;
}

/** Solids on a bone tree. The same object may be used for many models; what is made from it is shared. */
export interface ModelShape {
  /** Number of bones; bone 0 is the model itself. */
  bones: number;
  parts: ModelPart[];
}

export interface ModelPart {
  bone: number;
  solid: Solid;
  color: Color;
  /** What `dyed` may colour anew, and how much lighter (to 1) or darker (to -1) than the dye this part is. */
  dye?: string;
  tone?: number;
  /** Place on its bone. */
  at?: [x: number, y: number, z: number];
  /** Degrees around x, y and z, in this order. */
  turn?: [x: number, y: number, z: number];
  scale?: [x: number, y: number, z: number];
  /** 0 (dull, the default) to 1 (glossy). */
  gloss?: number;
  /** Emits light: unaffected by lamps and shadows. */
  glow?: boolean;
  /** A picture on it, tinted by the colour. */
  picture?: SpriteFrame;
}

/** Simple bodies, centred on their origin. */
export type Solid =
  | { kind: 'box'; size: [x: number, y: number, z: number]; round?: number }
  | { kind: 'ball'; radius: number }
  /** Upright; `length` without the two caps. */
  | { kind: 'capsule'; radius: number; length: number }
  /** Turned around the y axis: x and y in turn, from below to above. */
  | { kind: 'lathe'; points: number[] }
  /** An outline (x and y in turn, counter-clockwise) given a depth; `holes` likewise, clockwise. */
  | { kind: 'outline'; points: number[]; holes?: number[][]; depth: number; round?: number };

export let stageDrawer: StageDrawer | null = null;

export const setStageDrawer = (next: StageDrawer | null): void => {
  stageDrawer = next;
};
