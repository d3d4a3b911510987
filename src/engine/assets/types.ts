import type { Clip } from '../animation/ClipPlayer';
import type { ParticleData } from '../animation/ParticleSystem';
import type { SkeletonData } from '../animation/SkeletonData';
import type { AudioClip } from '../audio/clip';
import type { Size } from '../math';
import type { Model } from '../stage3d/model';
import type { Material } from '../ui/material';

/** Every asset is asked for by its kind and its path; paths carry no extension. */
export type AssetKind =
  'frame' | 'prefab' | 'clip' | 'material' | 'audio' | 'skeleton' | 'particle' | 'model' | 'json';

/** What a load of each kind gives. The owner of a format puts its type here. */
export interface AssetTypes {
  frame: SpriteFrame;
  prefab: PrefabNode;
  clip: Clip;
  material: Material;
  audio: AudioClip;
  skeleton: SkeletonData;
  particle: ParticleData;
  model: Model;
  json: any;
}

/**
 * `assets.json`, written by the content build: everything the game may ask for. Addresses are relative to that file.
 * `start.json` is the part of it that the first screens need.
 */
export interface AssetList {
  /** Pictures: the atlas and the place in it, in pixels. */
  frames: Record<string, FrameEntry>;
  atlases: Record<string, AtlasEntry>;
  /** All other assets: "<kind>:<path>" to the address of the file; "file#start,length" where many share one. */
  files: Record<string, string>;
  /** The whole list, which comes when somebody asks for what is not on this one. */
  more?: string;
}

export interface AtlasEntry extends Size {
  url: string;
  /** Pixels for each design pixel. */
  scale: number;
}

export interface FrameEntry {
  atlas: string;
  /** Cut-out in the atlas, in its pixels. */
  rect: [x: number, y: number, width: number, height: number];
  /** Full size in design pixels. */
  size: [width: number, height: number];
  /**
   * Where the cut-out begins, in design pixels from the top left of the full size; absent when nothing was trimmed.
   * Negative where a picture paints beyond its size, as the white edge and the shadow of stickers do.
   */
  trim?: [x: number, y: number];
  /** Nine-slice insets in design pixels: top, right, bottom, left; 0 and 0 on one axis: never stretched that way. */
  slice?: [number, number, number, number];
}

/** A picture in memory, its colours multiplied by alpha. The drawing layer uploads `source`; headless there is none. */
export interface Texture extends Size {
  url: string;
  scale: number;
  source?: TexImageSource | Uint8Array;
  /** Counts up when the content of `source` has changed. */
  version: number;
}

export interface SpriteFrame {
  path: string;
  texture: Texture;
  rect: FrameEntry['rect'];
  size: Size;
  trim: { x: number; y: number };
  slice?: FrameEntry['slice'];
}

/** One layer of a part that hangs on a shared rig. */
export interface SkeletonFile {
  /** Path of the rig, a `json` asset. */
  rig: string;
  /** The same pictures in several sizes, smallest first. `scale` is in pixels per unit; layers of one part share them. */
  atlases: AtlasEntry[];
  /** In drawing order. */
  pieces: SkeletonPiece[];
}

export interface SkeletonPiece {
  bone: string;
  /** Cut-out in each of the atlases, in its pixels. */
  rects: FrameEntry['rect'][];
  /** Centre at rest in rig coordinates: x from the middle, y up from the ground. */
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A prefab as the build writes it: plain data, y upwards, positions relative to the parent's anchor. */
export interface PrefabNode {
  name?: string;
  x?: number;
  y?: number;
  z?: number;
  width?: number;
  height?: number;
  /** 0.5 when left out. */
  anchorX?: number;
  anchorY?: number;
  scaleX?: number;
  scaleY?: number;
  scaleZ?: number;
  angle?: number;
  euler?: [x: number, y: number, z: number];
  opacity?: number;
  /** "#rrggbb" */
  color?: string;
  active?: boolean;
  zIndex?: number;
  is3D?: boolean;
  /** The prefab doesn't wait for the pictures from here down. They load when they are shown, or with its next use. */
  late?: boolean;
  components?: PrefabComponent[];
  children?: PrefabNode[];
}

/**
 * `type` is the name the class is registered under; the other members are set on it as they stand. Values that begin
 * with "frame:", "node:" or "clip:" … are looked up first: an asset by its kind, a node by its name in the same prefab.
 */
export interface PrefabComponent {
  type: string;
  [property: string]: unknown;
}
