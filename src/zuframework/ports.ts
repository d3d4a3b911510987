import type { AssetKind } from '#engine/assets/types';
import type { Node } from '#engine/scene/Node';
import type { Context } from './view/Context';
import type { Animation3DRow } from './view/node/Animation3D';
import type { AnimNode, AnimNodeRow } from './view/node/AnimNode';
import type { Particle, ParticleRow } from './view/node/Particle';
import type { Spine, SpineRow } from './view/node/Spine';

export type LoadDone = (error: unknown, asset: any) => void;

/** The tables that say how nodes are made, with the columns that they need. */
export interface NodeRows {
  spine_db: SpineRow;
  particle_db: ParticleRow;
  anim_node_db: AnimNodeRow;
  animation3d_db: Animation3DRow;
}

/** What the framework needs of the game. The game's managers fill it in at start-up. */
export interface Ports {
  /** A new instance of the prefab "view/" + path; null when there is no such prefab. */
  loadNode(path: string, context: Context | null, done: (node: Node | null) => void): void;
  loadRes(url: string, kind: AssetKind, done: LoadDone): void;
  createSpriteNode(url: string): Node;
  /** A row of a table by its id; null or absent when there is none. */
  row<T extends keyof NodeRows>(table: T, id: string): NodeRows[T];
  /** A node from the pools; null when its table has no such row. */
  getPooled: {
    (kind: 'spine', id: string): Spine | null;
    (kind: 'particle', id: string): Particle | null;
    (kind: 'animNode', id: string): AnimNode | null;
  };
  putPooled(node: Node): void;
  /** The running scene's node "Canvas". */
  canvas(): Node;
  /** Covers the screen, then calls back. */
  playFadeOut(done: () => void): void;
  camera3D(): Node | null;
  playSound(id: number | string): void;
  /** What the save holds under a key. */
  getRecord(key: string): unknown;
  setRecord(key: string, record: unknown): void;
}

const missing = (name: string) => (): never => {
  throw new Error(`${name} is asked for before the game has filled it in`);
};

export const ports: Ports = {
  loadNode: missing('loadNode'),
  loadRes: missing('loadRes'),
  createSpriteNode: missing('createSpriteNode'),
  row: missing('row'),
  getPooled: missing('getPooled'),
  putPooled: missing('putPooled'),
  canvas: missing('canvas'),
  playFadeOut: missing('playFadeOut'),
  camera3D: () => null,
  playSound: () => {},
  getRecord: missing('getRecord'),
  setRecord: missing('setRecord'),
};
