import type { AssetKind } from '../engine/assets/types';
import type { Node } from '../engine/scene/Node';
import type { Context } from './view/Context';

export type LoadDone = (error: unknown, asset: any) => void;

/** What the framework needs of the game. The game's managers fill it in at start-up. */
export interface Ports {
  /** A new instance of the prefab "view/" + path; null when there is no such prefab. */
  loadNode(path: string, context: Context | null, done: (node: Node | null) => void): void;
  loadRes(url: string, kind: AssetKind, done: LoadDone): void;
  /** The running scene's node "Canvas". */
  canvas(): Node;
  /** Covers the screen, then calls back. */
  playFadeOut(done: () => void): void;
  camera3D(): Node | null;
  playSound(id: number | string): void;
}

const missing = (name: string) => (): never => {
  throw new Error(`${name} is asked for before the game has filled it in`);
};

export const ports: Ports = {
  loadNode: missing('loadNode'),
  loadRes: missing('loadRes'),
  canvas: missing('canvas'),
  playFadeOut: missing('playFadeOut'),
  camera3D: () => null,
  playSound: () => {},
};
