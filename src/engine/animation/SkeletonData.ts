import type { SkeletonFile, SkeletonPiece, SpriteFrame } from '../assets/types';
import { Rig, type RigData } from './Rig';
import type { Sheet } from './sheets';

/** A picture at its place on a bone: that of its centre at rest, in the rig's coordinates. */
export interface Attachment {
  x: number;
  y: number;
  width: number;
  height: number;
  /** null while the pictures of that size are not in memory. */
  frame(size: number): SpriteFrame | null;
}

export interface Slot {
  name: string;
  bone: number;
  attachment: Attachment | null;
}

/** Small figures are written by hand: their pictures are ordinary frames, and the rig stands in the same file. */
export interface FigureFile {
  rig: string | RigData;
  pieces: FigurePiece[];
  /** Other sets of pieces by name; `pieces` is the skin "normal". */
  skins?: Record<string, FigurePiece[]>;
}

export interface FigurePiece extends Pick<SkeletonPiece, 'bone' | 'x' | 'y'> {
  /** The bone's name when left out. */
  slot?: string;
  frame: string;
  /** The picture's own size when left out. */
  width?: number;
  height?: number;
}

export const NORMAL_SKIN = 'normal';

const rigs = new WeakMap<RigData, Rig>();

/** Skeletons that name the same rig share it. */
export const rigOf = (data: RigData): Rig => {
  let rig = rigs.get(data);
  if (!rig) {
    rig = new Rig(data);
    rigs.set(data, rig);
  }
  return rig;
};

/** What a skeleton file holds, ready to be shown by any number of `Skeleton`s. */
export class SkeletonData {
  constructor(
    readonly path: string,
    readonly rig: Rig,
    readonly skins: ReadonlyMap<string, readonly Slot[]>,
    /** The pictures in several sizes, smallest first; none for figures made of ordinary frames. */
    readonly sheets: readonly Sheet[] = [],
  ) {}

  static ofPart(path: string, rig: Rig, file: SkeletonFile, sheets: Sheet[]): SkeletonData {
    const slots = file.pieces.map(({ bone, rects, x, y, width, height }): Slot => {
      const size = { width, height };
      const frame = (i: number): SpriteFrame | null => {
        const texture = sheets[i]?.texture;
        return texture ? { path, texture, rect: rects[i]!, size, trim: { x: 0, y: 0 } } : null;
      };
      return { name: bone, bone: boneOf(path, rig, bone), attachment: { x, y, width, height, frame } };
    });
    return new SkeletonData(path, rig, new Map([[NORMAL_SKIN, slots]]), sheets);
  }

  static ofFigure(path: string, rig: Rig, file: FigureFile, frames: Map<string, SpriteFrame>): SkeletonData {
    const slot = ({ bone, slot: name = bone, frame, x, y, width, height }: FigurePiece): Slot => {
      const index = boneOf(path, rig, bone);
      const picture = frames.get(frame);
      if (!picture) return { name, bone: index, attachment: null };
      const size = { width: width ?? picture.size.width, height: height ?? picture.size.height };
      return { name, bone: index, attachment: { x, y, ...size, frame: () => picture } };
    };
    const skins = Object.entries({ [NORMAL_SKIN]: file.pieces, ...file.skins });
    return new SkeletonData(path, rig, new Map(skins.map(([name, pieces]) => [name, pieces.map(slot)])));
  }
}

const boneOf = (path: string, rig: Rig, name: string): number => {
  const index = rig.boneIndex(name);
  if (index < 0) throw new Error(`${path}: there is no bone "${name}"`);
  return index;
};
