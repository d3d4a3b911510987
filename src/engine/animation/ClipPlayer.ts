import type { Node } from '../scene/Node';
import { type Key, type KeyEvent, Track } from './keys';
import { Player, type Timed } from './Player';

/** A clip as the content folder holds it: `keys` by the path of a node below the player ("" is its own) and by property. */
export interface ClipFile {
  time: number;
  loop?: boolean;
  keys: Record<string, Partial<Record<ClipProperty, Key[]>>>;
  events?: KeyEvent[];
}

const PROPERTIES = [
  'x',
  'y',
  'z',
  'scale',
  'scaleX',
  'scaleY',
  'angle',
  'skewX',
  'skewY',
  'opacity',
  'width',
  'height',
] as const;

export type ClipProperty = (typeof PROPERTIES)[number];

export interface Clip extends Timed {
  tracks: { path: string; property: ClipProperty; track: Track }[];
}

export const readClip = (name: string, file: ClipFile): Clip => ({
  name,
  duration: file.time,
  loop: file.loop ?? false,
  events: file.events ?? [],
  tracks: Object.entries(file.keys).flatMap(([path, properties]) =>
    Object.entries(properties).map(([property, keys]) => {
      if (!PROPERTIES.includes(property as ClipProperty))
        throw new Error(`clip "${name}": nodes have no "${property}"`);
      return { path, property: property as ClipProperty, track: new Track(keys) };
    }),
  ),
});

interface Binding {
  node: Node;
  property: ClipProperty;
  track: Track;
}

/** Moves its node and those below it along keys. Prefabs give `clips` as a list of "clip:<path>". */
export class ClipPlayer extends Player<Clip> {
  #clips: readonly Clip[] = [];
  #bound: Clip | null = null;
  #bindings: Binding[] = [];

  override get clips(): readonly Clip[] {
    return this.#clips;
  }
  /** null stands for a clip that could not be loaded. */
  override set clips(clips: readonly (Clip | null)[]) {
    this.#clips = clips.filter((clip) => clip !== null);
  }

  protected override show(clip: Clip, time: number): void {
    if (this.#bound !== clip || this.#bindings.some(({ node }) => !node.isValid)) this.#bind(clip);
    for (const { node, property, track } of this.#bindings) node[property] = track.at(time);
  }

  #bind(clip: Clip): void {
    if (this.#bound !== clip) {
      for (const path of new Set(clip.tracks.map((t) => t.path))) {
        if (!this.#find(path)) console.error(`clip "${clip.name}": ${this.node.name} has no node "${path}"`);
      }
    }
    this.#bound = clip;
    this.#bindings = clip.tracks.flatMap(({ path, property, track }) => {
      const node = this.#find(path);
      return node ? [{ node, property, track }] : [];
    });
  }

  #find(path: string): Node | null {
    return path ? this.node.find(path) : this.node;
  }
}
