/*
 * Turns a model file, which refers to bones by name, into a model that refers to them by index,
 * and makes recoloured copies of it. Bones are read first, since parts and clips look their names
 * up. Each track gets the index of the one number it drives in a flat list with nine values per
 * bone.
 */
import { type Key, type KeyEvent, Track } from '../animation/keys';
import type { Timed } from '../animation/Player';
import type { SpriteFrame } from '../assets/types';
import { Color } from '../math';
import type { ModelPart, ModelShape } from './draw';

type Triple = [x: number, y: number, z: number];

/** A model as the content folder holds it. */
export interface ModelFile {
  /** Parents stand before their children; `at` is measured from the parent. */
  bones: { name: string; parent?: string; at?: Triple }[];
  parts: ModelPartFile[];
  clips?: Record<string, ModelClipFile>;
}

export interface ModelPartFile extends Omit<ModelPart, 'bone' | 'color' | 'picture'> {
  bone: string;
  color: string;
  /** Path of a frame. */
  picture?: string;
}

export interface ModelClipFile {
  time: number;
  loop?: boolean;
  keys: Record<string, Partial<Record<ModelValue, Key[]>>>;
  events?: KeyEvent[];
}

/** Units and degrees from the bone's place at rest, and scale. */
export type ModelValue = 'x' | 'y' | 'z' | 'rx' | 'ry' | 'rz' | 'sx' | 'sy' | 'sz';

/**
 * The order is also the layout of a player's values, which are read by position; a change here has
 * to be made in `ModelPlayer`, too.
 */
export const VALUES: ModelValue[] = ['x', 'y', 'z', 'rx', 'ry', 'rz', 'sx', 'sy', 'sz'];

export interface ModelClip extends Timed {
  /** `at` counts in the values of all bones. */
  tracks: { at: number; track: Track }[];
}

export interface Model {
  shape: ModelShape;
  /**
   * `parent` is an index into this list, or -1 for a bone that has none.
   */
  bones: { parent: number; at: Triple }[];
  clips: ModelClip[];
}

export const readModel = (file: ModelFile, pictures: Map<string, SpriteFrame>): Model => {
  const places = new Map<string, number>();
  const place = (name: string): number => {
    const at = places.get(name);
    if (at === undefined) throw new Error(`there is no bone "${name}"`);
    return at;
  };
  const bones = file.bones.map(({ name, parent, at = [0, 0, 0] }, i) => {
    // Looked up before the bone's own name is entered, so a parent that is missing, comes later or
    // is the bone itself throws. This guarantees the order that `ModelPlayer` relies on.
    const bone = { parent: parent === undefined ? -1 : place(parent), at };
    places.set(name, i);
    return bone;
  });
  const parts = file.parts.map(({ bone, color, picture, ...part }): ModelPart => {
    return {
      ...part,
      bone: place(bone),
      color: Color.hex(color),
      picture: picture ? pictures.get(picture) : undefined,
    };
  });
  const clips = Object.entries(file.clips ?? {}).map(([name, { time, loop = false, keys, events = [] }]) => {
    const tracks = Object.entries(keys).flatMap(([bone, values]) =>
      Object.entries(values).map(([value, list]) => {
        const offset = VALUES.indexOf(value as ModelValue);
        if (offset < 0) throw new Error(`clip "${name}": bones have no value "${value}"`);
        // `ry` of bone 2 becomes 2 * 9 + 4 = 22.
        return { at: place(bone) * VALUES.length + offset, track: new Track(list) };
      }),
    );
    return { name, duration: time, loop, events, tracks };
  });
  return { shape: { bones: bones.length, parts }, bones, clips };
};

const DARK = new Color(70, 35, 80);

const toned = ({ r, g, b }: Color, tone: number): Color => {
  const to = tone < 0 ? DARK : Color.WHITE;
  // Tone 0 keeps the dye, 1 ends at white and -1 at `DARK`. With -0.5 a red of 200 becomes 200 +
  // (70 - 200) * 0.5 = 135.
  const mix = (from: number, end: number) => Math.round(from + (end - from) * Math.abs(tone));
  return new Color(mix(r, to.r), mix(g, to.g), mix(b, to.b));
};

/** The same model with other colours; it shares everything else with the first one. */
export const dyed = (model: Model, dyes: Readonly<Record<string, Color | undefined>>): Model => {
  const parts = model.shape.parts.map((part) => {
    // A part without a dye, or whose dye isn't given, stays the very same object.
    const dye = part.dye && dyes[part.dye];
    return dye ? { ...part, color: toned(dye, part.tone ?? 0) } : part;
  });
  return { ...model, shape: { ...model.shape, parts } };
};
